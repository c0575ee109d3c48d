// One triangle that covers the whole picture, at the far end of the depth. The colours pass through here because a processor
// takes far longer to look up a uniform in each pixel.
uniform mat4 uFromScreen;
uniform vec3 uEye;
uniform vec3 uLow;
uniform vec3 uMiddle;
uniform vec3 uHigh;

out vec3 vDirection;
flat out vec3 vLow;
flat out vec3 vMiddle;
flat out vec3 vHigh;

void main()
{
    vec2 corner = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    vec4 far = uFromScreen * vec4(corner, 1.0, 1.0);
    vDirection = far.xyz / far.w - uEye;
    vLow = uLow;
    vMiddle = uMiddle;
    vHigh = uHigh;
    gl_Position = vec4(corner, 0.99999, 1.0);
}
