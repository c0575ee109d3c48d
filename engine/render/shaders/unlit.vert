// Models that shine by themselves, or lie over others as a flat colour.
#include "model.glsl"

uniform mat4 uView;

out vec2 vUv;
out vec4 vColour;

void main()
{
    vec3 position, normal;
    place(position, normal);
    vUv = aUv * iPlace.xy + iPlace.zw;
    vColour = vec4(aColour.rgb * iColour.rgb, iColour.a);
    gl_Position = uView * vec4(position, 1.0);
}
