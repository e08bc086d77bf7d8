varying float nearness;

void main()
{
    gl_FragColor = vec4(nearness);
}
