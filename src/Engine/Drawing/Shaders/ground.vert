uniform mat4 World, ViewProjection;
attribute vec4 Position;
varying vec3 place;

void main()
{
    vec4 p = vec4(Position.xyz, 1.0) * World;
    place = p.xyz;
    gl_Position = ToScreen(p * ViewProjection);
}
