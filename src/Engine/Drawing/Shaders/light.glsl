uniform vec4 Eye, SunDirection, SunColor, FillColor, FogColor, FogRange;
uniform mat4 ShadowSpace;
uniform sampler2D ShadowMap;

// From 0 to 1 between two values, without a soft start: half as much work as smoothstep.
float Ramp(float from, float to, float x)
{
    return clamp((x - from) / (to - from), 0.0, 1.0);
}

// The map holds the mean depth and the mean squared depth of its surroundings: that tells how much of them is nearer to the sun.
float Sunlit(vec3 place)
{
    vec3 p = (vec4(place, 1.0) * ShadowSpace).xyz;
    vec2 depth = texture2D(ShadowMap, p.xy).rg;
    float behind = max(p.z - depth.x - 0.002, 0.0);
    float spread = max(depth.y - depth.x * depth.x, 0.000004);
    return Ramp(0.3, 1.0, spread / (spread + behind * behind));
}

float Fog(float far)
{
    return smoothstep(FogRange.x, FogRange.y, far);
}
