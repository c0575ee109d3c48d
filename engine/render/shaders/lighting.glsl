// Sun with a shadow map, light from the sky and back from the ground, and mist. Shared by everything that is lit.
uniform vec3 uEye;
uniform vec3 uToSun;
uniform vec3 uSunColour;
uniform vec3 uSkyLight;
uniform vec3 uGroundLight;
uniform vec3 uFogColour;
uniform vec2 uFog; // the distances where it begins and where it is thickest; none when the second is 0

vec3 ambientLight(vec3 normal)
{
    return mix(uGroundLight, uSkyLight, normal.y * 0.5 + 0.5);
}

float fogAmount(vec3 position)
{
    return uFog.y > 0.0 ? 0.85 * smoothstep(uFog.x, uFog.y, distance(position, uEye)) : 0.0;
}

#ifdef SHADOWS
uniform mat4 uSunView;

// Where to look in the shadow map; a little off the surface, or it would shade itself.
vec3 shadowPlace(vec3 position, vec3 normal)
{
    return (uSunView * vec4(position + normal * 0.05, 1.0)).xyz;
}
#endif
