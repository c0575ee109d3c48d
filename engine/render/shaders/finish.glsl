// A little more colour than light alone gives, then the mist.
vec3 finish(vec3 lit, vec3 fogColour, float fog)
{
    vec3 vivid = mix(vec3(dot(lit, vec3(0.3, 0.59, 0.11))), lit, 1.12);
    return mix(vivid, fogColour, fog);
}
