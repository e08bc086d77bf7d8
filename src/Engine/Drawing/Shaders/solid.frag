#include "light.glsl"
uniform vec4 Tint, Finish;
#ifdef TEXTURED
uniform sampler2D Texture;
#endif
varying vec4 placeAndFog, normalAndAcross, halfwayAndDown, colorAndRim;

void main()
{
    vec3 n = normalize(normalAndAcross.xyz), base = colorAndRim.rgb * Tint.rgb;
#ifdef TEXTURED
    vec4 painted = texture2D(Texture, vec2(normalAndAcross.w, halfwayAndDown.w));
    base = base * (1.0 - painted.a) + painted.rgb * Tint.rgb;
#endif

    // From above comes the sky, from below what the water throws back, and from behind the light that shines around the edges.
    vec3 fill = mix(vec3(0.44, 0.54, 0.60), FillColor.rgb, normalAndAcross.y * 0.5 + 0.5) * 0.74;

    // The light wraps a little around the form, so that it turns softly into its shadow.
    float sunlit = Sunlit(placeAndFog.xyz + n * 0.04);
    float sun = smoothstep(-0.2, 1.0, -dot(n, SunDirection.xyz)) * (0.12 + 0.88 * sunlit);
    vec3 light = base * (fill + SunColor.rgb * (sun * 0.74)) + FillColor.rgb * colorAndRim.a;

    float mirrored = max(dot(n, halfwayAndDown.xyz), 0.0);
    mirrored *= mirrored; mirrored *= mirrored; mirrored *= mirrored; mirrored *= mirrored; mirrored *= mirrored;
    light += SunColor.rgb * (mirrored * sunlit * Finish.x);

    light = mix(light, base, Finish.y);
    gl_FragColor = vec4(mix(light, FogColor.rgb, placeAndFog.w), 1.0) * Tint.a;
}
