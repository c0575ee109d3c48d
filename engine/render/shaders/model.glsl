// A corner of a model where it stands in the world, moved by its skeleton if it has one.
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec2 aUv;
layout(location = 3) in vec4 aColour; // alpha 0 shines by itself: no shadow, no mist
layout(location = 4) in vec4 aJoints;
layout(location = 5) in vec4 aWeights;

// one for each instance
layout(location = 6) in vec4 iX; // rows of the matrix into the world
layout(location = 7) in vec4 iY;
layout(location = 8) in vec4 iZ;
layout(location = 9) in vec4 iPlace;    // scale and offset in the texture
layout(location = 10) in vec4 iColour;
layout(location = 11) in vec4 iCloth;   // colour of cloth, and how grey
layout(location = 12) in vec4 iEffects; // dissolved, flashing, stone
layout(location = 13) in float iRow;    // where its joints begin

#ifdef SKINNED
uniform sampler2D uJoints; // three texels for each joint, in lines of JOINT_LINE; no figure is broken over two

void place(out vec3 position, out vec3 normal)
{
    int start = int(iRow), row = start / JOINT_LINE, first = start % JOINT_LINE;
    vec4 x = vec4(0), y = vec4(0), z = vec4(0);
    for (int i = 0; i < INFLUENCES; i++)
    {
        int column = first + int(aJoints[i]) * 3;
        x += aWeights[i] * texelFetch(uJoints, ivec2(column, row), 0);
        y += aWeights[i] * texelFetch(uJoints, ivec2(column + 1, row), 0);
        z += aWeights[i] * texelFetch(uJoints, ivec2(column + 2, row), 0);
    }
    vec4 corner = vec4(aPosition, 1.0);
    position = vec3(dot(x, corner), dot(y, corner), dot(z, corner));
    normal = normalize(vec3(dot(x.xyz, aNormal), dot(y.xyz, aNormal), dot(z.xyz, aNormal)));
}
#else
void place(out vec3 position, out vec3 normal)
{
    vec4 corner = vec4(aPosition, 1.0);
    position = vec3(dot(iX, corner), dot(iY, corner), dot(iZ, corner));
    normal = normalize(vec3(dot(iX.xyz, aNormal), dot(iY.xyz, aNormal), dot(iZ.xyz, aNormal)));
}
#endif
