// Sun with a shadow map, light from the sky and back from the ground, and mist. Shared by everything that is lit.
uniform vec3 uEye;
uniform vec3 uToSun;
uniform vec3 uSunColour;
uniform vec3 uSkyLight;
uniform vec3 uGroundLight;
uniform vec3 uFogColour;
uniform vec2 uFog; // the distances where it begins and where it is thickest; none when the second is 0

uniform float uTime; // seconds, for clouds and wind

// Nearly a sine, with a period of 1, for a tenth of its price on a processor.
float wave(float x)
{
    float t = fract(x) * 2.0 - 1.0;
    return 4.0 * t * (abs(t) - 1.0);
}

// Large soft shadows of clouds that drift over the land.
float sunThroughClouds(vec3 position)
{
    vec2 place = position.xz * 0.007 + vec2(uTime * 0.008, uTime * 0.003);
    float cover = wave(place.x + 0.2 * wave(place.y * 0.8)) * wave(place.y * 1.2 + place.x * 0.3);
    return 1.0 - 0.3 * clamp(cover * 1.4, 0.0, 1.0);
}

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
