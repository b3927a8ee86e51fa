# The files that lie beside the program are built together with it: the translation client.en and
# the image bundle graphics_resources.rcc (localworld/pictures); the assets (localworld/assets) and the licences
# lie in the folder above.
function(velmo_files_beside program)
    set(texts ${PROJECT_SOURCE_DIR}/translations/client.en.ts)
    add_custom_command(OUTPUT ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/client.en
        COMMAND Qt5::lrelease -silent -idbased ${texts} -qm ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/client.en
        DEPENDS ${texts})
    add_custom_target(translations DEPENDS ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/client.en)
    add_custom_target(licences
        COMMAND ${CMAKE_COMMAND} -E copy_directory ${PROJECT_SOURCE_DIR}/licences ${PROJECT_BINARY_DIR}/3rdpartylicences)
    add_dependencies(${program} licences translations imagebundle worldassets)

    # What players get. The assets aren't part of it: each world has its own.
    install(TARGETS ${program} DESTINATION bin)
    install(FILES ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/client.en ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/graphics_resources.rcc
        DESTINATION bin)
    install(DIRECTORY ${PROJECT_SOURCE_DIR}/licences/ DESTINATION 3rdpartylicences)
endfunction()
