// Holds nothing: CMake precompiles the shared headers for a source file.
