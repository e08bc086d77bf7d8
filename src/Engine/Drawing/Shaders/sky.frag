#include "light.glsl"
uniform vec4 Tint, NearColor, Time;
uniform sampler2D Ripples;
varying vec3 place;

void main()
{
    vec3 ahead = normalize(place - Eye.xyz);
    float height = max(ahead.y, 0.0);
    vec3 sky = mix(NearColor.rgb, Tint.rgb, smoothstep(0.0, 0.6, height));

    // Clouds are heaps on a flat ground: the same swells as on the water, cut off below.
    vec2 p = vec2(atan(ahead.x, ahead.z) * 0.9 + Time.x * 0.002, height * 2.2);
    float heap = texture2D(Ripples, p * 0.8).g * 0.62 + texture2D(Ripples, p * 2.3).g * 0.26 + texture2D(Ripples, p * 5.3).g * 0.12;
    float cloud = smoothstep(0.54, 0.60, heap - abs(height - 0.2) * 0.45) * smoothstep(0.02, 0.10, height);
    sky = mix(sky, mix(mix(NearColor.rgb, vec3(1.0), 0.6), vec3(1.0), smoothstep(0.54, 0.74, heap)), cloud * 0.9);

    float sun = max(dot(ahead, -SunDirection.xyz), 0.0);
    sun *= sun; sun *= sun; sun *= sun;
    gl_FragColor = vec4(sky + SunColor.rgb * sun * 0.25, 1.0);
}
