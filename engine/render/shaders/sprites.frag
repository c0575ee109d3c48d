in vec2 vUv;
in vec4 vColour;
uniform sampler2D uTexture;
uniform float uSoft; // 1 for a soft disc in place of a texture
out vec4 oColour;

void main()
{
    float disc = max(1.0 - length(vUv * 2.0 - 1.0), 0.0);
    oColour = vColour * texture(uTexture, vUv);
    oColour.a *= mix(1.0, disc * disc * (3.0 - 2.0 * disc), uSoft);
}
