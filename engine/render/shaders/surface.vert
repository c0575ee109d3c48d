#include "lighting.glsl"
#include "model.glsl"

uniform mat4 uView;

out vec2 vUv;
flat out vec4 vColour;
flat out vec4 vCloth;
flat out vec4 vEffects;
#ifdef SHADOWS
out vec3 vShadowPlace;
#endif
out float vFog;
#ifdef ROUND
out vec3 vPosition;
out vec3 vNormal;
#else
// Light is worked out for each corner: most of the cost of a frame lies in the pixels.
out vec3 vAmbient;
out vec3 vSunlight;
#endif
#ifdef EFFECTS
out vec3 vOwnPlace;
#endif

void main()
{
    vec3 position, normal;
    place(position, normal);
    vUv = aUv * iPlace.xy + iPlace.zw;
    vColour = iColour;
    vCloth = iCloth;
    vEffects = iEffects;
    vFog = fogAmount(position) * aColour.a;
#ifdef SHADOWS
    vShadowPlace = shadowPlace(position, normal);
#endif
#ifdef ROUND
    vPosition = position;
    vNormal = normal;
#else
    vec3 colour = aColour.rgb * iColour.rgb;
    vAmbient = colour * mix(vec3(1.0), ambientLight(normal), aColour.a);
    vSunlight = colour * uSunColour * max(dot(normal, uToSun), 0.0) * aColour.a;
#endif
#ifdef EFFECTS
    vOwnPlace = position - vec3(iX.w, iY.w, iZ.w);
#endif
    gl_Position = uView * vec4(position, 1.0);
}
