#ifdef SHADOWS
uniform sampler2DShadow uShadows;
uniform float uShadowSoftness; // texels

float sunVisible(vec3 place)
{
    place.z -= 0.0006;
#ifdef SOFT
    vec2 step = vec2(uShadowSoftness) / vec2(textureSize(uShadows, 0));
    return 0.25 * (texture(uShadows, place + vec3(step.x, step.y * 0.4, 0.0)) + texture(uShadows, place + vec3(-step.x * 0.4, step.y, 0.0))
        + texture(uShadows, place + vec3(-step.x, -step.y * 0.4, 0.0)) + texture(uShadows, place + vec3(step.x * 0.4, -step.y, 0.0)));
#else
    return texture(uShadows, place); // blends four texels by itself; beyond its border all is lit
#endif
}
#endif
