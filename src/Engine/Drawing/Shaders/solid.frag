#include "light.glsl"
uniform vec4 Tint, Finish;
#ifdef TEXTURED
uniform sampler2D Texture;
#endif
varying vec3 place, normal, fill, halfway;
varying vec4 color;
varying vec3 textureAndFog;

void main()
{
    vec3 n = normalize(normal), base = color.rgb * Tint.rgb;
#ifdef TEXTURED
    vec4 painted = texture2D(Texture, textureAndFog.xy);
    base = base * (1.0 - painted.a) + painted.rgb * Tint.rgb;
#endif

    // The light wraps a little around the form, so that it turns softly into its shadow.
    float sunlit = Sunlit(place + n * 0.04);
    float sun = smoothstep(-0.2, 1.0, -dot(n, SunDirection.xyz)) * (0.12 + 0.88 * sunlit);
    vec3 light = base * (fill + SunColor.rgb * (sun * 0.74)) + FillColor.rgb * color.a;

    float mirrored = max(dot(n, halfway), 0.0);
    mirrored *= mirrored; mirrored *= mirrored; mirrored *= mirrored; mirrored *= mirrored; mirrored *= mirrored;
    light += SunColor.rgb * (mirrored * sunlit * Finish.x);

    light = mix(light, base, Finish.y);
    gl_FragColor = vec4(mix(light, FogColor.rgb, textureAndFog.z), 1.0) * Tint.a;
}
