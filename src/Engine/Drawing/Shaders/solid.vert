#include "light.glsl"
uniform mat4 World, ViewProjection;
uniform vec4 TextureShift;
attribute vec4 Position, Normal, Color, TextureCoordinate;

// Each of them costs memory for every triangle that is seen, however few of its four numbers are used, so none is left empty.
varying vec4 placeAndFog, normalAndAcross, halfwayAndDown, colorAndRim;

// The counterpart to how MeshVertex folds directions.
vec3 Unfold(vec2 folded)
{
    vec3 n = vec3(folded.x, 1.0 - abs(folded.x) - abs(folded.y), folded.y);
    n.xz -= (step(0.0, folded) * 2.0 - 1.0) * max(-n.y, 0.0);
    return n;
}

// What changes slowly over a surface is found at its corners: there are far fewer of them than points in the picture.
void main()
{
    vec4 p = vec4(Position.xyz, 1.0) * World;
    vec3 n = normalize((vec4(Unfold(Normal.xy), 0.0) * World).xyz), toEye = Eye.xyz - p.xyz;
    float far = length(toEye);
    toEye /= far;

    float rim = 1.0 - max(dot(n, toEye), 0.0);
    vec2 texturePlace = TextureCoordinate.xy * 8.0 + TextureShift.xy;
    placeAndFog = vec4(p.xyz, Fog(far));
    normalAndAcross = vec4(n, texturePlace.x);
    halfwayAndDown = vec4(normalize(toEye - SunDirection.xyz), texturePlace.y);
    colorAndRim = vec4(Color.rgb, rim * rim * rim * 0.38 * (0.45 + 0.55 * n.y));
    gl_Position = ToScreen(p * ViewProjection);
}
