uniform vec4 Eye, SunDirection, SunColor, FillColor, FogColor, FogRange;
uniform mat4 ShadowSpace;
uniform sampler2D ShadowMap;

// The map holds the mean depth and the mean squared depth of its surroundings: that tells how much of them is nearer to the sun.
float Sunlit(vec3 place)
{
    vec4 p = vec4(place, 1.0) * ShadowSpace;
    vec2 depth = texture2D(ShadowMap, p.xy).rg;
    float behind = p.z - depth.x - 0.002;
    float spread = max(depth.y - depth.x * depth.x, 0.000004);
    float seen = behind <= 0.0 ? 1.0 : spread / (spread + behind * behind);
    return smoothstep(0.3, 1.0, seen);
}

float Fog(float far)
{
    return smoothstep(FogRange.x, FogRange.y, far);
}
