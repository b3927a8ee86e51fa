# The client's QML documents, compiled into the library velmo_qml. Those of qmlcomponents/ are
# "qrc:/qmlcomponents/Name.qml". Those of windows lie beside their controllers in src/ and are "qrc:/qml/Name.qml",
# whatever their folder: so documents find each other, and a name stands only once. A program that links the library
# calls Q_INIT_RESOURCE(documents) at its start.

# These lie in src/, too, but are known as components.
set(components_of_windows
    AreaCaptionTemplate BattleListEntry ContextMenuTemplate CooldownBar CreatureHUD FpsLatencyIndicator ImpactView
    LenshelpTemplate MinimapMarker NumericalEffectsTemplate RemainingTournamentPlaytimeIndicator SpeechBubbleTemplate
    StatusBar StatusBarHealthMana StatusBarSkill TutorialOverlayMouseFilterTemplate TutorialOverlayMouseTrailAnimation
    TutorialOverlayTemplate VelmoTutorialMarkerTemplate)

function(velmo_qml_library)
    file(GLOB_RECURSE documents CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR}
        src/*.qml qmlcomponents/*.qml qmlcomponents/qmldir)
    set(entries "")
    set(addresses "")
    foreach(document IN LISTS documents)
        get_filename_component(name ${document} NAME_WE)
        get_filename_component(file ${document} NAME)
        set(folder qml)
        if(document MATCHES "^qmlcomponents/" OR name IN_LIST components_of_windows)
            set(folder qmlcomponents)
        endif()
        if("${folder}/${file}" IN_LIST addresses)
            message(FATAL_ERROR "There are two documents ${file}; each needs a name of its own.")
        endif()
        list(APPEND addresses "${folder}/${file}")
        string(APPEND entries "<file alias=\"${folder}/${file}\">${PROJECT_SOURCE_DIR}/${document}</file>\n")
    endforeach()
    file(CONFIGURE OUTPUT documents.qrc CONTENT "<RCC><qresource prefix=\"/\">\n@entries@</qresource></RCC>\n" @ONLY)

    qtquick_compiler_add_resources(sources ${PROJECT_BINARY_DIR}/documents.qrc)
    add_library(velmo_qml STATIC ${sources})
    set_target_properties(velmo_qml PROPERTIES UNITY_BUILD ON UNITY_BUILD_BATCH_SIZE 24)
    target_link_libraries(velmo_qml PUBLIC velmo_base)
    target_link_libraries(velmo_qml PRIVATE Qt5::QmlPrivate)
    target_precompile_headers(velmo_qml REUSE_FROM velmo_precompiled)
endfunction()
