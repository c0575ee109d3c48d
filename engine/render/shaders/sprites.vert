// Particles: each instance is a small square that faces the camera.
layout(location = 0) in vec4 iPlace;  // position and size
layout(location = 1) in vec4 iAlong;  // drawn long in this direction; turn
layout(location = 2) in vec4 iColour;

uniform mat4 uView;
uniform vec3 uRight;
uniform vec3 uUp;

out vec2 vUv;
out vec4 vColour;

void main()
{
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    vUv = corner * 0.5 + 0.5;
    vColour = iColour;
    vec2 along = vec2(dot(iAlong.xyz, uRight), dot(iAlong.xyz, uUp));
    float s = sin(iAlong.w), c = cos(iAlong.w), length = 1.0;
    if (dot(along, along) > 0.0)
    {
        length = 1.0 + sqrt(dot(along, along)) / iPlace.w;
        along = normalize(along);
        s = -along.x;
        c = along.y;
    }
    vec2 place = corner * vec2(1.0, length) * iPlace.w * 0.5;
    vec2 turned = vec2(c * place.x - s * place.y, s * place.x + c * place.y);
    vec3 point = iPlace.xyz + uRight * turned.x + uUp * turned.y;
    gl_Position = uView * vec4(point, 1.0);
    // as near as a ball of this size, or whoever stands in a flash would hide half of it
    vec4 front = uView * vec4(point - cross(uRight, uUp) * iPlace.w * 0.5, 1.0);
    if (front.w > 0.1)
        gl_Position.z = front.z / front.w * gl_Position.w;
}
