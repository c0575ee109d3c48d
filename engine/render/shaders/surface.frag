#include "lighting.glsl"
#include "shadow.glsl"
#include "finish.glsl"
#include "dissolve.glsl"
in vec2 vUv;
flat in vec4 vColour;
flat in vec4 vCloth;
flat in vec4 vEffects;
#ifdef SHADOWS
in vec3 vShadowPlace;
#endif
in float vFog;
in vec3 vAmbient;
#ifdef ROUND
in vec3 vFacing; // how much the surface turns to the sun, to the eye, and upwards
in float vSun;
#else
in vec3 vSunlight;
#endif
#ifdef EFFECTS
in vec3 vOwnPlace;
uniform sampler2D uStone;
uniform vec2 uStoneScale;
#endif

uniform sampler2D uTexture;
#ifdef HOLES
uniform float uSmoothHoles;
#endif
#ifdef TERRAIN
uniform sampler2D uGround[4];
uniform vec2 uGroundScale[4];
#endif

out vec4 oColour;

void main()
{
    vec4 texel = texture(uTexture, vUv);
#ifdef TERRAIN
    // the texture tells how much of each ground lies here
    texel.rgb = (texel.r * texture(uGround[0], vUv * uGroundScale[0]).rgb + texel.g * texture(uGround[1], vUv * uGroundScale[1]).rgb
        + texel.b * texture(uGround[2], vUv * uGroundScale[2]).rgb + texel.a * texture(uGround[3], vUv * uGroundScale[3]).rgb)
        / max(dot(texel, vec4(1.0)), 0.01);
#endif
#if defined(HOLES) && defined(SOFT)
    // with several points a pixel, the edges of leaves cover some of them
    float cover = uSmoothHoles > 0.0 ? clamp((texel.a - 0.4) / max(fwidth(texel.a), 0.001) + 0.5, 0.0, 1.0) : step(0.4, texel.a);
    if (cover <= 0.0)
        discard;
#elif defined(HOLES)
    if (texel.a < 0.4)
        discard;
#endif
#ifdef EFFECTS
    float burning = dissolve(vOwnPlace, vEffects.x);
    texel.rgb = mix(texel.rgb, texture(uStone, vUv * uStoneScale).rgb * (0.6 + 0.4 * dot(texel.rgb, vec3(0.33))), vEffects.z);
#endif

    float sun = 1.0;
#ifdef SHADOWS
    sun = sunVisible(vShadowPlace);
#endif
#ifdef ROUND
    vec3 colour = texel.rgb * vColour.rgb * mix(vec3(1.0), vCloth.rgb, texel.a); // alpha marks the cloth that takes the tint
    // a narrow step from light to dark gives the drawn look
    float sunlight = smoothstep(-0.05, 0.4, vFacing.x) * vSun * sun, rim = clamp(1.0 - vFacing.y, 0.0, 1.0);
    vec3 lit = colour * (vAmbient + uSunColour * sunlight) + uSunColour * (rim * rim * rim * vFacing.z);
#else
    vec3 lit = texel.rgb * (vAmbient + vSunlight * sun);
#endif
    vec3 seen = finish(lit, uFogColour, vFog);
#ifdef EFFECTS
    seen = mix(seen, vec3(dot(seen, vec3(0.3, 0.59, 0.11))), vCloth.a);
    seen = mix(seen, vec3(1.0, 0.95, 0.85), vEffects.y);
    seen = mix(seen, vec3(1.0, 0.6, 0.15), burning);
#endif
    oColour = vec4(seen, vColour.a);
#if defined(HOLES) && defined(SOFT)
    oColour.a *= cover;
#endif
}
