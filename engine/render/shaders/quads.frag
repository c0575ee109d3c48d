in vec2 vUv;
in vec4 vColour;
uniform sampler2D uTexture;
#ifdef FILTER
uniform mat4 uFilter;
uniform vec3 uOffset;
#endif
#ifdef MASK
in vec2 vInMask;
#endif
out vec4 oColour;

void main()
{
    vec4 colour = texture(uTexture, vUv) * vColour;
#ifdef FILTER
    colour.rgb = clamp(mat3(uFilter) * colour.rgb + uOffset * colour.a, 0.0, colour.a);
#endif
#ifdef MASK
    // a soft edge, one pixel wide
    vec2 inside = min(vInMask, 1.0 - vInMask) / fwidth(vInMask) + 0.5;
    colour *= clamp(min(inside.x, inside.y), 0.0, 1.0);
#endif
    oColour = colour;
}
