void main()
{
    float depth = gl_FragCoord.z;
    gl_FragColor = vec4(depth, depth * depth, 0.0, 1.0);
}
