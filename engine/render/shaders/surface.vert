#include "lighting.glsl"
#include "model.glsl"

uniform mat4 uView;
#ifdef HOLES
uniform float uWind;
#endif

out vec2 vUv;
flat out vec4 vColour;
flat out vec4 vCloth;
flat out vec4 vEffects;
#ifdef SHADOWS
out vec3 vShadowPlace;
#endif
out float vFog;
// Light is worked out for each corner: most of the cost of a frame lies in the pixels.
out vec3 vAmbient;
#ifdef ROUND
out vec3 vFacing;
out float vSun;
#else
out vec3 vSunlight;
#endif
#ifdef EFFECTS
out vec3 vOwnPlace;
#endif

void main()
{
    vec3 position, normal;
    place(position, normal);
#ifdef HOLES
    // leaves and grass move in the wind, the more the higher they hang
    float sway = uWind * 0.03 * clamp(position.y - iY.w, 0.0, 5.0), phase = uTime * 0.22 + position.x * 0.05 + position.z * 0.03;
    position += sway * vec3(wave(phase), 0.25 * wave(phase * 1.7 + position.x * 0.3), 0.7 * wave(phase * 0.8));
#endif
    vUv = aUv * iPlace.xy + iPlace.zw;
    vColour = iColour;
    vCloth = iCloth;
    vEffects = iEffects;
    vFog = fogAmount(position) * aColour.a;
#ifdef SHADOWS
    vShadowPlace = shadowPlace(position, normal);
#endif
#ifdef ROUND
    vAmbient = ambientLight(normal);
    vFacing = vec3(dot(normal, uToSun), dot(normal, normalize(uEye - position)), 0.35 * (0.5 + 0.5 * normal.y));
    vSun = 0.85 * sunThroughClouds(position);
#else
    vec3 colour = aColour.rgb * iColour.rgb;
    vAmbient = colour * mix(vec3(1.0), ambientLight(normal), aColour.a);
    vSunlight = colour * uSunColour * max(dot(normal, uToSun), 0.0) * sunThroughClouds(position) * aColour.a;
#endif
#ifdef EFFECTS
    vOwnPlace = position - vec3(iX.w, iY.w, iZ.w);
#endif
    gl_Position = uView * vec4(position, 1.0);
}
