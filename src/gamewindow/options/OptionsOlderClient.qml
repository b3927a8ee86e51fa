import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Takes over the map that another client has explored.
Row {
    required property QtObject controller

    spacing: VelmoStyle.marginNormal

    enabled: !controller.backup.isBusy

    VelmoButton { text: qsTrId("options_import_folder"); onClicked: controller.backup.onImportMapFolderClicked() }
    VelmoButton { text: qsTrId("options_import_file"); onClicked: controller.backup.onImportMapFileClicked() }
}
