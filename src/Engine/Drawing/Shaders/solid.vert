uniform mat4 World, ViewProjection;
uniform vec4 TextureShift;
attribute vec4 Position, Normal, Color, TextureCoordinate;
varying vec3 place, normal;
varying vec4 color;
varying vec2 texturePlace;

void main()
{
    vec4 p = vec4(Position.xyz, 1.0) * World;
    place = p.xyz;
    normal = (vec4(Normal.xyz, 0.0) * World).xyz;
    color = Color;
    texturePlace = TextureCoordinate.xy + TextureShift.xy;
    gl_Position = ToScreen(p * ViewProjection);
}
