#include "light.glsl"
uniform vec4 Tint, Finish;
#ifdef TEXTURED
uniform sampler2D Texture;
#endif
varying vec3 place, normal;
varying vec4 color;
varying vec2 texturePlace;

void main()
{
    vec3 n = normalize(normal), toEye = Eye.xyz - place;
    float far = length(toEye);
    toEye /= far;

    vec4 base = color * Tint;
#ifdef TEXTURED
    vec4 painted = texture2D(Texture, texturePlace);
    base.rgb = base.rgb * (1.0 - painted.a) + painted.rgb * Tint.rgb;
#endif

    // The light wraps a little around the form, so that it turns softly into its shadow.
    float facing = dot(n, -SunDirection.xyz);
    float sunlit = Sunlit(place + n * 0.04);
    float sun = smoothstep(-0.2, 1.0, facing) * mix(0.12, 1.0, sunlit);

    // From above comes the sky, from below what the water throws back.
    vec3 fill = mix(vec3(0.44, 0.54, 0.60), FillColor.rgb, n.y * 0.5 + 0.5);
    vec3 light = base.rgb * (fill * 0.74 + SunColor.rgb * sun * 0.74);

    float rim = 1.0 - max(dot(n, toEye), 0.0);
    light += FillColor.rgb * rim * rim * rim * 0.38 * (0.45 + 0.55 * n.y);

    float mirrored = max(dot(n, normalize(toEye - SunDirection.xyz)), 0.0);
    mirrored *= mirrored; mirrored *= mirrored; mirrored *= mirrored; mirrored *= mirrored; mirrored *= mirrored;
    light += SunColor.rgb * mirrored * sunlit * Finish.x;

    light = mix(light, base.rgb, Finish.y);
    gl_FragColor = vec4(mix(light, FogColor.rgb, Fog(far)), 1.0) * base.a;
}
