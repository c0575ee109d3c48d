// Copies a picture, and marks in the depth where surfaces end or meet: only there the next pass has work to do.
uniform sampler2D uTexture;
uniform sampler2D uDepth;
out vec4 oColour;

float depth(ivec2 at)
{
    return texelFetch(uDepth, at, 0).r;
}

void main()
{
    ivec2 at = ivec2(gl_FragCoord.xy), outside = (at & 1) * 2 - 1;
    oColour = vec4(texelFetch(uTexture, at, 0).rgb, 1.0);
    // depth changes evenly over a flat surface; of its four neighbours a pixel knows two already, as four are worked out together
    float d = depth(at);
    vec2 inside = vec2(dFdx(d), dFdy(d)) * vec2(outside);
    float bend = max(abs(depth(at + ivec2(outside.x, 0)) - d - inside.x), abs(depth(at + ivec2(0, outside.y)) - d - inside.y));
    gl_FragDepth = bend < (1.0 - d) * 0.012 + 1e-6 ? 1.0 : 0.0;
}
