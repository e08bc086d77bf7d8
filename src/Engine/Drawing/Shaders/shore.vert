uniform vec4 ShoreSpace;
attribute vec4 Position;
varying float nearness;

void main()
{
    nearness = Position.y;
    vec2 p = Position.xz * ShoreSpace.x + ShoreSpace.yz;
    gl_Position = ToScreen(vec4(p.x * 2.0 - 1.0, 1.0 - p.y * 2.0, 0.0, 1.0));
}
