# The files that lie beside the program: the translation client.en and the image bundle
# graphics_resources.rcc.

# Builds them together with the program.
function(velmo_files_beside program)
    set(texts ${PROJECT_SOURCE_DIR}/translations/client.en.ts)
    add_custom_command(OUTPUT ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/client.en
        COMMAND Qt5::lrelease -silent -idbased ${texts} -qm ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/client.en
        DEPENDS ${texts})
    add_custom_target(translations DEPENDS ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/client.en)
    add_dependencies(${program} translations)
endfunction()
