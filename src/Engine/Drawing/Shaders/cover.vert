attribute vec4 Position;
varying vec2 texturePlace;

void main()
{
    texturePlace = vec2(Position.x * 0.5 + 0.5, 0.5 - Position.y * 0.5);
    gl_Position = ToScreen(vec4(Position.xy, 0.0, 1.0));
}
