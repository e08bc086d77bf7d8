uniform mat4 ViewProjection;
attribute vec4 Position, Color, Color1, TextureCoordinate, TextureCoordinate1;
varying vec4 color, outline;
varying vec2 texturePlace, shape;
#ifdef MASKED
uniform mat4 MaskSpace;
varying vec2 maskPlace;
#endif

void main()
{
    color = Color;
    outline = Color1;
    texturePlace = TextureCoordinate.xy;
    shape = TextureCoordinate1.xy;
#ifdef MASKED
    maskPlace = (vec4(Position.xyz, 1.0) * MaskSpace).xy;
#endif
    gl_Position = ToScreen(vec4(Position.xyz, 1.0) * ViewProjection);
}
