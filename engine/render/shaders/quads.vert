// Panels and text: each instance is a quad.
layout(location = 0) in vec4 iPlace;  // corner and size
layout(location = 1) in vec4 iSource; // the same in the texture, in pixels
layout(location = 2) in vec4 iTop;
layout(location = 3) in vec4 iBottom;

uniform mat4 uToClip;
uniform vec2 uTextureSize;

out vec2 vUv;
#ifdef MASK
uniform mat4 uToMask;
out vec2 vInMask;
#endif
out vec4 vColour;

void main()
{
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    vUv = (iSource.xy + iSource.zw * corner) / uTextureSize;
    vColour = mix(iTop, iBottom, corner.y);
    vColour.rgb *= vColour.a; // textures are stored this way too
#ifdef MASK
    vInMask = (uToMask * vec4(iPlace.xy + iPlace.zw * corner, 0.0, 1.0)).xy;
#endif
    gl_Position = uToClip * vec4(iPlace.xy + iPlace.zw * corner, 0.0, 1.0);
}
