uniform mat4 World, ViewProjection;
attribute vec4 Position;
varying float depth;

void main()
{
    vec4 p = vec4(Position.xyz, 1.0) * World * ViewProjection;
    depth = p.z;
    gl_Position = ToScreen(p);
}
