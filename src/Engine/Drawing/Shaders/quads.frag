uniform sampler2D Tiles;
varying vec4 color, outline;
varying vec2 texturePlace, shape;
#ifdef MASKED
uniform vec4 MaskTile, MaskSide;
uniform sampler2D Mask;
varying vec2 maskPlace;
#endif

void main()
{
    vec4 tile = texture2D(Tiles, texturePlace);

    // Letters hold the distance to their edge in red and, drawn out downwards for the outline, in green.
    vec2 cover = clamp((tile.rg - vec2(0.75, shape.y)) * shape.x + 0.5, 0.0, 1.0);
    vec4 letter = color * cover.x + outline * (cover.y * (1.0 - cover.x));
    vec4 seen = shape.x > 0.0 ? letter : tile * color;

#ifdef MASKED
    vec2 within = step(vec2(0.0), maskPlace) * step(maskPlace, vec2(1.0));
    float shown = within.x * within.y * texture2D(Mask, MaskTile.xy + maskPlace * MaskTile.zw).a;
    seen *= mix(shown, 1.0 - shown, MaskSide.x);
#endif
    gl_FragColor = seen;
}
