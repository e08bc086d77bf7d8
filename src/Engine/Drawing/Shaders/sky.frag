#include "light.glsl"
uniform vec4 Tint, NearColor, Time;
uniform sampler2D Ripples;
varying vec3 place, normal;
varying vec4 color;
varying vec2 texturePlace;

void main()
{
    vec3 ahead = normalize(place - Eye.xyz);
    float height = max(ahead.y, 0.0);
    vec3 sky = mix(FogColor.rgb, NearColor.rgb, smoothstep(0.0, 0.06, height));
    sky = mix(sky, Tint.rgb, smoothstep(0.04, 0.55, height));

    vec2 p = ahead.xz / (height + 0.25);
    float puffs = texture2D(Ripples, p * 0.11 + Time.x * 0.0012).g + 0.5 * texture2D(Ripples, p * 0.31 + Time.x * 0.002).g;
    sky = mix(sky, vec3(1.0), smoothstep(0.92, 1.12, puffs) * smoothstep(0.02, 0.2, height) * 0.8);

    float sun = max(dot(ahead, -SunDirection.xyz), 0.0);
    sun *= sun; sun *= sun; sun *= sun;
    gl_FragColor = vec4(sky + SunColor.rgb * sun * 0.25, 1.0);
}
