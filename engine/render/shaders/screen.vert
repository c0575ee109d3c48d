// One triangle that covers the whole picture, at the far end of the depth.
out vec2 vPlace; // 0..1 from the bottom left

void main()
{
    vec2 corner = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    vPlace = corner * 0.5 + 0.5;
    gl_Position = vec4(corner, 0.99999, 1.0);
}
