uniform sampler2D sprite;
uniform lowp vec4 highlightColor;
uniform lowp float qt_Opacity;
varying highp vec2 texCoord;

void main()
{
    // The sprite is premultiplied: the colour takes on its form.
    lowp vec4 pixel = texture2D(sprite, texCoord);
    gl_FragColor = vec4(mix(pixel.rgb, highlightColor.rgb * pixel.a, highlightColor.a), pixel.a) * qt_Opacity;
}
