# How everything of ours is compiled: warnings are errors, and all modules share one
# precompiled header and all tests another, which only works while they are compiled with the same flags.

find_program(CCACHE ccache)
if(CCACHE)
    # Without the first, ccache refuses whatever is compiled with a precompiled header.
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
    set(CMAKE_C_COMPILER_LAUNCHER ${CCACHE})
endif()

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

set(CMAKE_CXX_FLAGS_DEBUG "-O1 -g1")
if(VELMO_SANITIZE)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)
endif()

# What every module may use; Qt's headers come as system headers, so that they don't warn.
add_library(velmo_base INTERFACE)
target_include_directories(velmo_base INTERFACE ${PROJECT_SOURCE_DIR}/src)
target_compile_options(velmo_base INTERFACE -Wall -Wextra -Werror)
if(CMAKE_CXX_COMPILER_ID STREQUAL GNU)
    target_compile_options(velmo_base INTERFACE -fpch-preprocess)
    if(NOT VELMO_SANITIZE)
        # GCC 12 sees overflows inside std::string that aren't there, in fully optimised builds only.
        target_compile_options(velmo_base INTERFACE -Wno-array-bounds -Wno-restrict -Wno-stringop-overflow)
    endif()
endif()
target_compile_definitions(velmo_base INTERFACE QT_NO_FOREACH QT_DEPRECATED_WARNINGS QT_MESSAGELOGCONTEXT)
target_link_libraries(velmo_base INTERFACE
    Qt5::Core Qt5::Gui Qt5::Network Qt5::Qml Qt5::Quick Qt5::Widgets Threads::Threads)

set(precompiled
    <QAbstractListModel> <QDateTime> <QHash> <QJsonArray> <QJsonObject> <QObject> <QPointer> <QSharedPointer>
    <QString> <QStringList> <QTimer> <QUrl> <QVariant> <QVector>
    <algorithm> <array> <chrono> <cstdint> <functional> <map> <memory> <optional> <set> <stdexcept> <string>
    <unordered_map> <utility> <vector>)
add_library(velmo_precompiled OBJECT ${PROJECT_SOURCE_DIR}/cmake/precompiled.cpp)
target_link_libraries(velmo_precompiled PRIVATE velmo_base)
target_precompile_headers(velmo_precompiled PRIVATE ${precompiled})

add_library(velmo_tests_precompiled OBJECT ${PROJECT_SOURCE_DIR}/cmake/precompiled.cpp)
target_link_libraries(velmo_tests_precompiled PRIVATE velmo_base Qt5::Test GTest::gmock)
target_precompile_headers(velmo_tests_precompiled PRIVATE ${precompiled} <gmock/gmock.h> <QSignalSpy> <QTest>)
