// Eyelids: black comes from above and below as the time goes from −0.3 to 0.7.
in vec2 vPlace;
uniform sampler2D uTexture;
uniform float uTime;
uniform float uSmoothness; // the higher, the sharper the edge
uniform float uCurvature;  // 0 for straight lids
out vec4 oColour;

void main()
{
    float closed = uTime + 0.3, across = vPlace.x * 2.0 - 1.0;
    float lid = 1.2 - closed * 1.45 + uCurvature * (1.0 - across * across) * closed * (1.0 - closed) * 4.0;
    float open = clamp((lid - abs(vPlace.y * 2.0 - 1.0)) * uSmoothness * 0.75, 0.0, 1.0);
    oColour = vec4(texture(uTexture, vPlace).rgb * open * open * (3.0 - 2.0 * open), 1.0);
}
