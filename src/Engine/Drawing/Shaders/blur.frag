uniform vec4 Step;
uniform sampler2D Source;
varying vec2 texturePlace;

void main()
{
    vec4 sum = texture2D(Source, texturePlace) * 0.30;
    sum += (texture2D(Source, texturePlace + Step.xy) + texture2D(Source, texturePlace - Step.xy)) * 0.24;
    sum += (texture2D(Source, texturePlace + Step.xy * 2.2) + texture2D(Source, texturePlace - Step.xy * 2.2)) * 0.11;
    gl_FragColor = sum;
}
