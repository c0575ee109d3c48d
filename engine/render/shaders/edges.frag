// Copies a picture, and marks in the depth where surfaces end or meet: only there the next pass has work to do.
in vec2 vPlace;
uniform sampler2D uTexture;
uniform sampler2D uDepth;
out vec4 oColour;

// Of a texture without smaller levels. A processor needs longer for texelFetch, which asks for a level in each pixel.
float depth(float x, float y)
{
    return texture(uDepth, vec2(x, y)).r;
}

void main()
{
    oColour = vec4(texelFetch(uTexture, ivec2(gl_FragCoord.xy), 0).rgb, 1.0);
    // depth changes evenly over a flat surface; of its four neighbours a pixel knows two already, as four are worked out together
    vec2 outside = fract(gl_FragCoord.xy * 0.5) * 4.0 - 2.0;
    float d = depth(vPlace.x, vPlace.y);
    vec2 expected = d + vec2(dFdx(d), dFdy(d)) * outside;
    vec2 next = vPlace + outside / vec2(textureSize(uDepth, 0));
    float bend = max(abs(depth(next.x, vPlace.y) - expected.x), abs(depth(vPlace.x, next.y) - expected.y));
    gl_FragDepth = bend < (1.0 - d) * 0.012 + 1e-6 ? 1.0 : 0.0;
}
