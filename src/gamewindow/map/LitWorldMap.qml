import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The world in its light, stretched over the item. The sprites are drawn at their own size into a picture, which one
/// pass enlarges and lights: so no seams show between them, and a large window costs little more than a small one.
Item {
    id: view

    readonly property size unscaledSize: Qt.size(VelmoStyle.mapWindowUnscaledWidth, VelmoStyle.mapWindowUnscaledHeight)
    readonly property bool hasShaders: GraphicsInfo.api !== GraphicsInfo.Software
    property bool useLightMap: true
    property int antialiasingMode: VelmoEnums.AntialiasingModeNone

    implicitWidth: unscaledSize.width
    implicitHeight: unscaledSize.height

    WorldMap {
        id: worldMap

        objectName: "worldmap"
        width: view.unscaledSize.width
        height: view.unscaledSize.height
    }

    LightMap {
        id: lightMap

        objectName: "lightmap"
    }

    Rectangle {
        anchors.fill: parent
        visible: !view.hasShaders
        color: "black"
    }

    ShaderEffectSource {
        id: worldPicture

        anchors.fill: parent
        sourceItem: worldMap
        textureSize: view.unscaledSize
        hideSource: true
        smooth: view.hasShaders || view.antialiasingMode === VelmoEnums.AntialiasingModeAntialiasing
        visible: !view.hasShaders
    }

    ShaderEffectSource {
        id: lightPicture

        sourceItem: lightMap
        hideSource: true
        visible: false
    }

    Loader {
        anchors.fill: parent
        active: view.hasShaders
        sourceComponent: ShaderEffect {
            readonly property var world: worldPicture
            readonly property size worldSize: view.unscaledSize
            readonly property var light: lightPicture
            /// In pixels of the world's picture.
            readonly property rect lightRect: Qt.rect(lightMap.x, lightMap.y,
                Math.max(1, lightMap.width) * VelmoStyle.mapWindowPixelPerField,
                Math.max(1, lightMap.height) * VelmoStyle.mapWindowPixelPerField)
            readonly property real lightShare: view.useLightMap ? 1 : 0
            /// Neighbouring pixels of the world blend over 1 / sharpness of their width; in the retro mode that is one
            /// pixel of the screen.
            readonly property real sharpness: view.antialiasingMode === VelmoEnums.AntialiasingModeAntialiasing ? 1
                : view.antialiasingMode === VelmoEnums.AntialiasingModeRetro ? Math.max(1, height / worldSize.height) : 1000

            blending: false
            fragmentShader: "
                uniform sampler2D world;
                uniform sampler2D light;
                uniform highp vec2 worldSize;
                uniform highp vec4 lightRect;
                uniform lowp float lightShare;
                uniform highp float sharpness;
                uniform lowp float qt_Opacity;
                varying highp vec2 qt_TexCoord0;

                void main()
                {
                    highp vec2 pixel = qt_TexCoord0 * worldSize;
                    highp vec2 border = floor(pixel + 0.5);
                    highp vec2 sampled = border + clamp((pixel - border) * sharpness, -0.5, 0.5);
                    lowp vec3 color = texture2D(world, sampled / worldSize).rgb;
                    lowp vec3 shine = texture2D(light, (pixel - lightRect.xy) / lightRect.zw).rgb;
                    gl_FragColor = vec4(color * mix(vec3(1.0), shine, lightShare), 1.0) * qt_Opacity;
                }"
        }
    }
}
