uniform vec4 Step;
uniform sampler2D Source;
varying vec2 texturePlace;

// Between two points the texture is smoothed by itself, so three look-ups see six points.
void main()
{
    gl_FragColor = texture2D(Source, texturePlace) * 0.36
        + (texture2D(Source, texturePlace + Step.xy) + texture2D(Source, texturePlace - Step.xy)) * 0.32;
}
