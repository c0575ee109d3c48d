in vec3 vDirection;
flat in vec3 vLow;
flat in vec3 vMiddle;
flat in vec3 vHigh;
out vec4 oColour;

void main()
{
    vec3 direction = normalize(vDirection);
    vec3 sky = mix(vLow, vMiddle, smoothstep(0.0, 0.16, direction.y));
    sky = mix(sky, vHigh, smoothstep(0.12, 0.7, direction.y));
    // thin long clouds
    vec2 cloud = direction.xz / max(direction.y + 0.1, 0.05);
    float veil = sin(cloud.x * 1.7 + sin(cloud.y * 2.3)) * sin(cloud.y * 3.1 + cloud.x * 0.6);
    float cover = smoothstep(0.2, 1.0, veil) * 0.55 * smoothstep(0.05, 0.25, direction.y);
    oColour = vec4(mix(sky, vec3(1.0, 0.98, 0.94), cover), 1.0);
}
