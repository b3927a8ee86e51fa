# How everything of ours is compiled: warnings are errors, and all modules share one
# precompiled header and all tests another, which only works while they are compiled with the same flags.

# Clang fills some hundred megabytes for each file, which takes less time in large pages.
set(CMAKE_CXX_COMPILER_LAUNCHER env
    GLIBC_TUNABLES=glibc.malloc.hugetlb=1:glibc.malloc.top_pad=134217728:glibc.malloc.mmap_threshold=134217728)

find_program(CCACHE ccache)
if(CCACHE)
    # Without the sloppiness, ccache refuses whatever is compiled with a precompiled header. With the next three, all
    # clones of the project share what they compile: paths count from the source folder, and a precompiled header is
    # known by the .sum file beside it. With the last, files that are new to the cache aren't preprocessed twice.
    list(APPEND CMAKE_CXX_COMPILER_LAUNCHER CCACHE_SLOPPINESS=pch_defines,time_macros
        CCACHE_BASEDIR=${PROJECT_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_DEPEND=1 ${CCACHE})
endif()

# The archiver writes the index itself.
set(CMAKE_CXX_ARCHIVE_FINISH "")

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

set(CMAKE_CXX_FLAGS_DEBUG "-g1")
if(VELMO_SANITIZE)
    # The three checks that are left out take time, and the address sanitizer finds most of what they would.
    add_compile_options(-O1 -fsanitize=address,undefined -fno-sanitize=null,object-size,alignment
        -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)
endif()

# What every module may use; Qt's headers come as system headers, so that they don't warn.
add_library(velmo_base INTERFACE)
target_include_directories(velmo_base INTERFACE ${PROJECT_SOURCE_DIR}/src)
# Without __DEPRECATED, the C++ library doesn't warn of the old functions that it calls itself.
target_compile_options(velmo_base INTERFACE -Wall -Wextra -Werror -U__DEPRECATED)
target_compile_definitions(velmo_base INTERFACE QT_NO_FOREACH QT_DEPRECATED_WARNINGS QT_MESSAGELOGCONTEXT)
target_link_libraries(velmo_base INTERFACE
    Qt5::Core Qt5::Gui Qt5::Network Qt5::Qml Qt5::Quick Qt5::Widgets Threads::Threads)

# Qt5::Test would put the build folder on every command line.
set_property(TARGET Qt5::Test PROPERTY INTERFACE_COMPILE_DEFINITIONS QT_TESTLIB_LIB)

# It is the client that is to be tried optimised; the tests' own code would only take longer to compile.
add_library(velmo_testing INTERFACE)
target_link_libraries(velmo_testing INTERFACE Qt5::Test GTest::gmock)
target_compile_options(velmo_testing INTERFACE -O0)

# So that a clone can use what was compiled with the precompiled header of another: the header keeps no times, and the
# file that it was made of isn't named on the command line.
target_compile_options(velmo_base INTERFACE "SHELL:-Xclang -fno-pch-timestamp")
set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -include-pch <PCH_FILE>)

# An update of the system changes headers and may leave them old times. Nothing else would tell that a header which was
# precompiled before is no longer of use. So an update also configures anew.
execute_process(COMMAND dpkg-query -W -f "\${Package} \${Version}\n" clang-19 libc6-dev libstdc++-*-dev libprotobuf-dev
    libgmock-dev qtbase5-dev qtdeclarative5-dev OUTPUT_VARIABLE installed ERROR_QUIET)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS /var/lib/dpkg/status)

function(velmo_precompiled target)
    cmake_parse_arguments(PRECOMPILED "" "" "HEADERS;LIBRARIES" ${ARGN})
    add_library(${target} OBJECT ${PROJECT_SOURCE_DIR}/cmake/precompiled.cpp)
    target_link_libraries(${target} PRIVATE velmo_base ${PRECOMPILED_LIBRARIES})
    target_precompile_headers(${target} PRIVATE ${PRECOMPILED_HEADERS})
    set(folder ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${target}.dir)
    file(CONFIGURE OUTPUT ${folder}/cmake_pch.hxx.pch.sum CONTENT "${installed}${PRECOMPILED_HEADERS}\n")
    set_source_files_properties(${folder}/cmake_pch.hxx.cxx PROPERTIES OBJECT_DEPENDS ${folder}/cmake_pch.hxx.pch.sum)
endfunction()

set(precompiled
    <QAbstractListModel> <QColor> <QDateTime> <QDebug> <QHash> <QImage> <QJsonArray> <QJsonObject> <QObject> <QPointer>
    <QQmlContext> <QQmlEngine> <QQuickItem> <QSharedPointer> <QString> <QStringList> <QTimer> <QUrl> <QVariant> <QVector>
    <algorithm> <array> <chrono> <cmath> <cstdint> <deque> <functional> <map> <memory> <optional> <random> <set> <span>
    <stdexcept> <string> <unordered_map> <utility> <variant> <vector>
    <google/protobuf/generated_message_util.h> <google/protobuf/io/coded_stream.h> <google/protobuf/repeated_field.h>
    <google/protobuf/extension_set.h>)
velmo_precompiled(velmo_precompiled HEADERS ${precompiled})
velmo_precompiled(velmo_tests_precompiled HEADERS ${precompiled} <gmock/gmock.h> <QSignalSpy> <QTest>
    LIBRARIES velmo_testing)
