uniform sampler2D Source;
varying vec2 texturePlace;

void main()
{
    gl_FragColor = texture2D(Source, texturePlace);
}
