#include "light.glsl"
uniform vec4 Tint, NearColor, Time, Finish;

// Shores only keeps the place that it has in the water: there the third one repeats itself.
uniform sampler2D Shores, Ripples;
varying vec3 place;

// The world is full of cells with a star in some of them, seen as if it were as far away as the sky.
float Stars(vec3 ahead, float count)
{
    vec3 p = ahead * 30.0, cell = floor(p);
    vec3 dice = fract(sin(vec3(dot(cell, vec3(12.99, 78.23, 37.72)), dot(cell, vec3(39.35, 11.14, 83.15)), dot(cell, vec3(73.16, 52.24, 9.15)))) * 43758.55);
    vec3 away = p - cell - 0.35 - 0.3 * dice.zxy;
    float size = 0.035 + 0.085 * dice.y * dice.y * dice.y;
    float light = clamp(2.0 - 2.0 * length(away - ahead * dot(away, ahead)) / size, 0.0, 1.0);
    return step(1.0 - 0.5 * count, dice.x) * light * (0.7 + 0.3 * sin(Time.x * (1.0 + 2.0 * dice.z) + dice.y * 40.0));
}

void main()
{
    vec3 ahead = normalize(place - Eye.xyz);
    float height = max(ahead.y, 0.0);
    vec3 sky = mix(NearColor.rgb, Tint.rgb, smoothstep(0.0, 0.6, height));
    if (Finish.z > 0.0)
        sky += Stars(ahead, Finish.z) * smoothstep(0.02, 0.25, height) * vec3(0.95, 0.97, 1.0);

    // Clouds are heaps on a flat ground: the same swells as on the water, cut off below.
    vec2 p = vec2(atan(ahead.x, ahead.z) * 0.9 + Time.x * 0.002, height * 2.2);
    float heap = texture2D(Ripples, p * 0.8).g * 0.62 + texture2D(Ripples, p * 2.3).g * 0.26 + texture2D(Ripples, p * 5.3).g * 0.12;
    float cloud = smoothstep(0.54, 0.60, heap - abs(height - 0.2) * 0.45) * smoothstep(0.02, 0.10, height) * (1.0 - Finish.z);
    sky = mix(sky, mix(mix(NearColor.rgb, vec3(1.0), 0.6), vec3(1.0), smoothstep(0.54, 0.74, heap)), cloud * 0.9);

    float sun = max(dot(ahead, -SunDirection.xyz), 0.0);
    sun *= sun; sun *= sun; sun *= sun;
    gl_FragColor = vec4(sky + SunColor.rgb * sun * 0.25, 1.0);
}
