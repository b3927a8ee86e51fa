# All QML documents, compiled into the library velmo_qml: qml/ as "qrc:/qml/", qmlcomponents/ as
# "qrc:/qmlcomponents/". A program that links it calls Q_INIT_RESOURCE(documents) at its start.
function(velmo_qml_library)
    file(GLOB_RECURSE documents CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR}
        qml/*.qml qml/*.js qmlcomponents/*.qml qmlcomponents/*.js qmlcomponents/qmldir)
    set(entries "")
    foreach(document IN LISTS documents)
        string(APPEND entries "<file alias=\"${document}\">${PROJECT_SOURCE_DIR}/${document}</file>\n")
    endforeach()
    file(CONFIGURE OUTPUT documents.qrc CONTENT "<RCC><qresource prefix=\"/\">\n${entries}</qresource></RCC>\n" @ONLY)

    qtquick_compiler_add_resources(sources ${PROJECT_BINARY_DIR}/documents.qrc)
    add_library(velmo_qml STATIC ${sources})
    set_target_properties(velmo_qml PROPERTIES UNITY_BUILD ON)
    target_link_libraries(velmo_qml PUBLIC velmo_base)
    target_link_libraries(velmo_qml PRIVATE Qt5::QmlPrivate)
endfunction()
