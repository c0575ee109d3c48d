// Spreads a picture in two directions; several passes make a soft glow.
in vec2 vPlace;
uniform sampler2D uTexture;
uniform vec2 uStep;
uniform vec2 uOtherStep;
uniform float uThreshold; // above 0, only what is brighter counts
out vec4 oColour;

vec4 at(vec2 place)
{
    vec4 colour = texture(uTexture, place);
    if (uThreshold > 0.0)
        colour.rgb *= smoothstep(uThreshold, uThreshold + 0.25, max(colour.r, max(colour.g, colour.b)));
    return colour;
}

void main()
{
    oColour = 0.2 * (at(vPlace) + at(vPlace + uStep) + at(vPlace - uStep) + at(vPlace + uOtherStep) + at(vPlace - uOtherStep));
}
