#include "light.glsl"
uniform mat4 World, ViewProjection;
uniform vec4 TextureShift;
attribute vec4 Position, Normal, Color, TextureCoordinate;
varying vec3 place, normal, fill, halfway;
varying vec4 color;
varying vec3 textureAndFog;

// What changes slowly over a surface is found at its corners: there are far fewer of them than points in the picture.
void main()
{
    vec4 p = vec4(Position.xyz, 1.0) * World;
    vec3 n = normalize((vec4(Normal.xyz, 0.0) * World).xyz), toEye = Eye.xyz - p.xyz;
    float far = length(toEye);
    toEye /= far;

    // From above comes the sky, from below what the water throws back, and from behind the light that shines around the edges.
    float rim = 1.0 - max(dot(n, toEye), 0.0);
    fill = mix(vec3(0.44, 0.54, 0.60), FillColor.rgb, n.y * 0.5 + 0.5) * 0.74;
    halfway = normalize(toEye - SunDirection.xyz);

    place = p.xyz;
    normal = n;
    color = vec4(Color.rgb, rim * rim * rim * 0.38 * (0.45 + 0.55 * n.y));
    textureAndFog = vec3(TextureCoordinate.xy + TextureShift.xy, Fog(far));
    gl_Position = ToScreen(p * ViewProjection);
}
