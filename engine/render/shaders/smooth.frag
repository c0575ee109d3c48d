// Softens the steps of slanted edges in a finished picture: much cheaper for a processor than taking several points a pixel.
in vec2 vPlace;
uniform sampler2D uTexture;
out vec4 oColour;

float light(ivec2 at)
{
    return dot(texelFetch(uTexture, at, 0).rgb, vec3(0.3, 0.59, 0.11));
}

void main()
{
    // along the edge, not across it
    ivec2 at = ivec2(gl_FragCoord.xy);
    float nw = light(at + ivec2(-1, 1)), ne = light(at + ivec2(1, 1)), sw = light(at - ivec2(1, 1)), se = light(at + ivec2(1, -1));
    vec2 along = vec2((sw + se) - (nw + ne), (nw + sw) - (ne + se));
    vec2 step = clamp(along / max(min(abs(along.x), abs(along.y)), 0.04), vec2(-2.0), vec2(2.0)) * 0.5 / vec2(textureSize(uTexture, 0));
    oColour = vec4(0.5 * (texture(uTexture, vPlace - step).rgb + texture(uTexture, vPlace + step).rgb), 1.0);
}
