# One folder, one module. Sources are found by themselves; a new file only needs to be there.

# moc needs nothing that is built, so it may start at once, and nothing that only the compiler knows.
set(CMAKE_AUTOGEN_ORIGIN_DEPENDS OFF)
set(CMAKE_AUTOMOC_COMPILER_PREDEFS OFF)

# Runs moc by itself. It would miss a header that is new while no other has changed, so it looks
# again after every configuration, which a new file causes.
function(velmo_moc target)
    set_target_properties(${target} PROPERTIES AUTOMOC ON)
    file(REMOVE ${CMAKE_CURRENT_BINARY_DIR}/${target}_autogen/timestamp)
endfunction()

# Adds every folder in this one that has a CMakeLists.txt, and those that lie in them.
function(velmo_folders)
    file(GLOB lists CONFIGURE_DEPENDS */CMakeLists.txt */*/CMakeLists.txt)
    foreach(list IN LISTS lists)
        get_filename_component(folder ${list} DIRECTORY)
        add_subdirectory(${folder})
    endforeach()
endfunction()

# velmo_module(network DEPENDS shared protocol LIBRARIES ZLIB::ZLIB)
# makes the static library velmo_network out of the folder that calls it, without the folders in it that
# are modules themselves. DEPENDS names the modules whose headers it includes; those that one of them brings along
# may be left out. Folders that need each other share one library: WITH names the others, which have no CMakeLists.txt.
function(velmo_module name)
    cmake_parse_arguments(MODULE "" "" "DEPENDS;LIBRARIES;WITH" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp *.h)
    file(GLOB rooms RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} */CMakeLists.txt)
    foreach(room IN LISTS rooms)
        get_filename_component(room ${room} DIRECTORY)
        list(FILTER sources EXCLUDE REGEX "/${name}/${room}/")
    endforeach()
    add_library(velmo_${name} STATIC ${sources})
    foreach(folder IN LISTS MODULE_WITH)
        file(GLOB_RECURSE sources CONFIGURE_DEPENDS ../${folder}/*.cpp ../${folder}/*.h)
        target_sources(velmo_${name} PRIVATE ${sources})
        add_library(velmo_${folder} ALIAS velmo_${name})
    endforeach()
    velmo_moc(velmo_${name})
    list(TRANSFORM MODULE_DEPENDS PREPEND velmo_)
    target_link_libraries(velmo_${name} PUBLIC velmo_base ${MODULE_DEPENDS} ${MODULE_LIBRARIES})
    target_precompile_headers(velmo_${name} REUSE_FROM velmo_precompiled)
    set_property(GLOBAL APPEND PROPERTY VELMO_MODULES velmo_${name})
endfunction()

# velmo_program(client DEPENDS client) makes a program out of the folder's sources, or only of those in SOURCES.
function(velmo_program name)
    cmake_parse_arguments(PROGRAM "" "" "DEPENDS;LIBRARIES;SOURCES" ${ARGN})
    if(NOT PROGRAM_SOURCES)
        file(GLOB_RECURSE PROGRAM_SOURCES CONFIGURE_DEPENDS *.cpp *.h)
    endif()
    add_executable(${name} ${PROGRAM_SOURCES})
    velmo_moc(${name})
    list(TRANSFORM PROGRAM_DEPENDS PREPEND velmo_)
    target_link_libraries(${name} PRIVATE velmo_base ${PROGRAM_DEPENDS} ${PROGRAM_LIBRARIES})
    target_precompile_headers(${name} REUSE_FROM velmo_precompiled)
endfunction()

# The folder tests/<module> as the program <module>_tests, run by ctest under the module's name.
# DEPENDS names further modules. DISPLAY runs it on a virtual screen with OpenGL: pictures of
# windows need one, the offscreen platform returns empty ones. WINDOWS does so too, and starts with
# the documents, their types, texts and pictures. A folder with a main.cpp brings its own start. SHARDS splits a
# program that plays for long into so many tests, module_0 and so on, which run side by side.
function(velmo_tests name)
    cmake_parse_arguments(TESTS "DISPLAY;WINDOWS" "SHARDS" "DEPENDS;LIBRARIES" ${ARGN})
    set(folder ${PROJECT_SOURCE_DIR}/tests/${name})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.h)
    if(TESTS_WINDOWS)
        set(TESTS_DISPLAY ON)
        list(APPEND sources ${PROJECT_SOURCE_DIR}/tests/windowsmain.cpp)
        list(APPEND TESTS_DEPENDS qml qmltypes)
    elseif(NOT EXISTS ${folder}/main.cpp)
        list(APPEND sources ${PROJECT_SOURCE_DIR}/tests/main.cpp)
    endif()
    list(APPEND sources ${PROJECT_SOURCE_DIR}/tests/sanitizers.cpp)
    list(APPEND TESTS_DEPENDS project)
    add_executable(${name}_tests ${sources})
    velmo_moc(${name}_tests)
    if(TARGET velmo_${name})
        list(APPEND TESTS_DEPENDS ${name})
    endif()
    list(TRANSFORM TESTS_DEPENDS PREPEND velmo_)
    target_include_directories(${name}_tests PRIVATE ${PROJECT_SOURCE_DIR}/tests)
    target_link_libraries(${name}_tests PRIVATE velmo_base ${TESTS_DEPENDS} ${TESTS_LIBRARIES} velmo_testing)
    target_precompile_headers(${name}_tests REUSE_FROM velmo_tests_precompiled)
    if(TESTS_WINDOWS)
        add_dependencies(${name}_tests imagebundle translations)
    endif()

    set(command ${name}_tests)
    # A region with digits of its own: nothing may take them over.
    set(environment LC_NUMERIC=ar_EG)
    if(TESTS_DISPLAY)
        set(command xvfb-run -a -s "-screen 0 1920x1300x24" $<TARGET_FILE:${name}_tests>)
        list(APPEND environment QT_QPA_PLATFORM=xcb LIBGL_ALWAYS_SOFTWARE=1)
    endif()
    if(NOT TESTS_SHARDS)
        add_test(NAME ${name} COMMAND ${command})
        set_tests_properties(${name} PROPERTIES TIMEOUT 1800 ENVIRONMENT "${environment}")
        return()
    endif()
    math(EXPR last "${TESTS_SHARDS} - 1")
    foreach(shard RANGE ${last})
        add_test(NAME ${name}_${shard} COMMAND ${command})
        set_tests_properties(${name}_${shard} PROPERTIES TIMEOUT 1800
            ENVIRONMENT "${environment};GTEST_TOTAL_SHARDS=${TESTS_SHARDS};GTEST_SHARD_INDEX=${shard}")
    endforeach()
endfunction()
