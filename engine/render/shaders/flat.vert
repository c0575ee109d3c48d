// A model in one colour: its shadow, its ink line, its outline.
#include "model.glsl"

uniform mat4 uView;
uniform float uGrow; // pushes the surface out

out vec2 vUv;
flat out vec4 vColour;
flat out vec4 vEffects;
#ifdef EFFECTS
out vec3 vOwnPlace;
#endif

void main()
{
    vec3 position, normal;
    place(position, normal);
    vUv = aUv * iPlace.xy + iPlace.zw;
    vColour = iColour;
    vEffects = iEffects;
#ifdef EFFECTS
    vOwnPlace = position - vec3(iX.w, iY.w, iZ.w);
#endif
    gl_Position = uView * vec4(position + normal * uGrow, 1.0);
}
