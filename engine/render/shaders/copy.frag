in vec2 vPlace;
uniform sampler2D uTexture;
out vec4 oColour;

void main()
{
    oColour = texture(uTexture, vPlace);
}
