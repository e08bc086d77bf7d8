uniform mat4 World, ViewProjection;
attribute vec4 Position;

void main()
{
    gl_Position = ToScreen(vec4(Position.xyz, 1.0) * World * ViewProjection);
}
