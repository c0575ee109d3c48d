// Softens the steps of slanted edges in a finished picture: much cheaper for a processor than taking several points a pixel.
in vec2 vPlace;
uniform sampler2D uTexture;
uniform sampler2D uDepth;
out vec4 oColour;

float light(vec3 colour)
{
    return dot(colour, vec3(0.3, 0.59, 0.11));
}

float depth(ivec2 at)
{
    return texelFetch(uDepth, at, 0).r;
}

void main()
{
    ivec2 at = ivec2(gl_FragCoord.xy);
    vec3 middle = texelFetch(uTexture, at, 0).rgb;
    oColour = vec4(middle, 1.0);
    // depth changes evenly over a flat surface, so only where surfaces end or meet is there anything to do
    float d = depth(at), bend = max(abs(depth(at + ivec2(1, 0)) + depth(at - ivec2(1, 0)) - 2.0 * d),
        abs(depth(at + ivec2(0, 1)) + depth(at - ivec2(0, 1)) - 2.0 * d));
    if (bend < (1.0 - d) * 0.003 + 1e-6)
        return;

    vec2 pixel = 1.0 / vec2(textureSize(uTexture, 0));
    float m = light(middle);
    float nw = light(texture(uTexture, vPlace + vec2(-1, 1) * pixel).rgb), ne = light(texture(uTexture, vPlace + pixel).rgb);
    float sw = light(texture(uTexture, vPlace - pixel).rgb), se = light(texture(uTexture, vPlace + vec2(1, -1) * pixel).rgb);
    float least = min(m, min(min(nw, ne), min(sw, se))), most = max(m, max(max(nw, ne), max(sw, se)));
    if (most - least < 0.04)
        return;
    // along the edge, not across it
    vec2 along = vec2((sw + se) - (nw + ne), (nw + sw) - (ne + se));
    vec2 step = clamp(along / max(min(abs(along.x), abs(along.y)), 0.02), vec2(-6.0), vec2(6.0)) * pixel;
    vec3 near = 0.5 * (texture(uTexture, vPlace - step / 6.0).rgb + texture(uTexture, vPlace + step / 6.0).rgb);
    vec3 far = 0.5 * near + 0.25 * (texture(uTexture, vPlace - step * 0.5).rgb + texture(uTexture, vPlace + step * 0.5).rgb);
    float farLight = light(far);
    oColour.rgb = farLight < least || farLight > most ? near : far;
}
