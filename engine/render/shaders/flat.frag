#include "dissolve.glsl"
in vec2 vUv;
flat in vec4 vColour;
flat in vec4 vEffects;
#ifdef EFFECTS
in vec3 vOwnPlace;
#endif

uniform vec4 uFlatColour;
uniform float uOwnColour; // 1 takes the instance's colour
#ifdef HOLES
uniform sampler2D uTexture;
#endif

out vec4 oColour;

void main()
{
#ifdef HOLES
    if (texture(uTexture, vUv).a < 0.4)
        discard;
#endif
#ifdef EFFECTS
    dissolve(vOwnPlace, vEffects.x);
#endif
    vec4 colour = mix(uFlatColour, vColour, uOwnColour);
    oColour = vec4(colour.rgb * colour.a, colour.a);
}
