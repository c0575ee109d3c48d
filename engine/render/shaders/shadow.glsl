#ifdef SHADOWS
uniform sampler2DShadow uShadowMap;
uniform float uShadowSoftness; // texels

float sunVisible(vec3 place)
{
    if (any(greaterThan(abs(place - 0.5), vec3(0.495))))
        return 1.0;
    // each look-up already blends four texels; the second softens the edge
    vec2 step = vec2(uShadowSoftness) / vec2(textureSize(uShadowMap, 0));
    return 0.5 * texture(uShadowMap, place + vec3(step, -0.0008))
         + 0.5 * texture(uShadowMap, place - vec3(step, 0.0008));
}
#endif
