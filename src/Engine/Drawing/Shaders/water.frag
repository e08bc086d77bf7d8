#include "light.glsl"
uniform vec4 Tint, NearColor, Time, ShoreSpace;
uniform sampler2D Shores, Ripples;
varying vec3 place;

void main()
{
    vec2 p = place.xz;
    vec3 toEye = Eye.xyz - place;
    float far = length(toEye);
    toEye /= far;

    // Two layers of the same waves that drift apart never look the same.
    vec4 one = texture2D(Ripples, p * 0.105 + vec2(0.013, 0.009) * Time.x);
    vec4 two = texture2D(Ripples, p.yx * 0.142 + vec2(-0.011, 0.016) * Time.x);
    vec2 slope = one.ba + two.ba - 1.0;
    float swell = one.g + two.g - 1.0;

    // Metres from whatever stands in the water, up to 2.
    float shallow = texture2D(Shores, p * ShoreSpace.x + ShoreSpace.yz).r;
    float shore = 2.0 - 2.0 * shallow;

    // What is near is bright, and far out it is deep, however far away the camera stands.
    float deep = smoothstep(0.6, 2.1, far / FogRange.z + swell * 0.6);
    vec3 water = mix(NearColor.rgb, Tint.rgb, (0.30 + 0.70 * deep) * (1.0 - 0.75 * shallow));
    water += NearColor.rgb * (min(one.r, two.r) * (0.50 + 0.3 * shallow) * (1.0 - 0.8 * deep));

    float sunlit = Sunlit(place);
    water *= mix(vec3(0.50, 0.66, 0.80), vec3(1.0), sunlit);

    // The sky lies on the water, the more so the flatter it is seen.
    float flatness = 1.0 - clamp(toEye.y + slope.x * 0.25, 0.0, 1.0);
    water = mix(water, FogColor.rgb, flatness * flatness * flatness * 0.55);

    vec3 n = vec3(slope.x * 0.55, 1.0, slope.y * 0.55), halfway = toEye - SunDirection.xyz;
    float mirrored = max(dot(n, halfway), 0.0);
    mirrored *= mirrored / (dot(n, n) * dot(halfway, halfway));
    mirrored *= mirrored; mirrored *= mirrored; mirrored *= mirrored; mirrored *= mirrored; mirrored *= mirrored;
    water += SunColor.rgb * (mirrored * sunlit * 0.6);

    // A seam of foam, one ring that breathes, and one that runs out and fades.
    float wobble = shore + swell * 0.16;
    float foam = Ramp(0.12, 0.07, wobble)
        + 0.75 * Ramp(0.045, 0.012, abs(wobble - Time.y))
        + Time.w * Ramp(0.05, 0.01, abs(wobble - Time.z));
    water = mix(water, vec3(0.95, 1.0, 0.99) * (0.78 + 0.22 * sunlit), min(foam, 1.0) * 0.85);

    gl_FragColor = vec4(mix(water, FogColor.rgb, Fog(far)), 1.0);
}
