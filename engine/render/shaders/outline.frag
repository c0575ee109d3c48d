// The glow around highlighted objects; colours are multiplied by their alpha.
in vec2 vPlace;
uniform sampler2D uTexture; // the glow
uniform sampler2D uShape;   // the objects themselves
uniform float uIntensity;
uniform float uFill;
out vec4 oColour;

void main()
{
    vec4 glow = texture(uTexture, vPlace), shape = texture(uShape, vPlace);
    float line = smoothstep(0.0, 1.0, glow.a * uIntensity) * (1.0 - shape.a);
    oColour = glow / max(glow.a, 0.001) * line + shape * uFill;
}
