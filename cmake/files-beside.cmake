# The files that lie beside the program are built together with it: the translation client.en and
# the image bundle graphics_resources.rcc (localworld/pictures); the assets lie in the folder above (localworld/assets).
function(velmo_files_beside program)
    set(texts ${PROJECT_SOURCE_DIR}/translations/client.en.ts)
    add_custom_command(OUTPUT ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/client.en
        COMMAND Qt5::lrelease -silent -idbased ${texts} -qm ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/client.en
        DEPENDS ${texts})
    add_custom_target(translations DEPENDS ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/client.en)
    add_dependencies(${program} translations imagebundle worldassets)
endfunction()
