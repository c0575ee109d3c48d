// Burns a thing away from the top down; returns how near this place is to the burning edge, 0..1.
float dissolve(vec3 place, float progress)
{
    if (progress <= 0.0)
        return 0.0;
    vec3 cell = floor(place * 28.0);
    float grain = fract(sin(dot(cell, vec3(12.9, 78.2, 37.7))) * 43758.5);
    float left = grain * 0.5 + (1.0 - place.y * 0.55) * 0.8 - progress * 1.4 + 0.1;
    if (left < 0.0)
        discard;
    return 1.0 - smoothstep(0.0, 0.1, left);
}
