#ifdef SHADOWS
uniform sampler2DShadow uStillShadows;
uniform sampler2DShadow uMovingShadows;
uniform vec4 uMovingPlace; // scale and offset from the one map to the other
uniform float uShadowSoftness; // texels

float lookUp(sampler2DShadow map, vec3 place)
{
#ifdef SOFT
    vec2 step = vec2(uShadowSoftness) / vec2(textureSize(map, 0));
    return 0.25 * (texture(map, place + vec3(step.x, step.y * 0.4, 0.0)) + texture(map, place + vec3(-step.x * 0.4, step.y, 0.0))
        + texture(map, place + vec3(-step.x, -step.y * 0.4, 0.0)) + texture(map, place + vec3(step.x * 0.4, -step.y, 0.0)));
#else
    return texture(map, place); // blends four texels by itself
#endif
}

float sunVisible(vec3 place)
{
    place.z -= 0.0006;
    float sun = lookUp(uStillShadows, place); // beyond its border all is lit
    // figures have a map of their own, which is small
    place.xy = place.xy * uMovingPlace.xy + uMovingPlace.zw;
    if (all(lessThan(abs(place.xy - 0.5), vec2(0.495))))
        sun = min(sun, lookUp(uMovingShadows, place));
    return sun;
}
#endif
