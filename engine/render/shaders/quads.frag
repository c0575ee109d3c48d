in vec2 vUv;
in vec4 vColour;
uniform sampler2D uTexture;
#ifdef FILTER
uniform mat4 uFilter;
uniform vec3 uOffset;
#endif
out vec4 oColour;

void main()
{
    vec4 colour = texture(uTexture, vUv) * vColour;
#ifdef FILTER
    colour.rgb = clamp(mat3(uFilter) * colour.rgb + uOffset * colour.a, 0.0, colour.a);
#endif
    oColour = colour;
}
