// Leaks that system libraries keep for the life of the process. Nothing of ours belongs here.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libqoffscreen\n"
           "leak:libfontconfig\n"
           "leak:libGLX\n"
           "leak:libGLdispatch\n"
           "leak:libLLVM\n"
           "leak:swrast_dri\n"
           "leak:libdbus\n"
           "leak:libQt5DBus\n"
           // A look-up's thread frees it at its very end, when its variables aren't searched any more.
           "leak:__res_context_send\n"
           // Qt's own records of clip nodes, now and then when a window goes.
           "leak:QSGBatchRenderer::Renderer::nodeWasAdded\n";
}

// Libraries stay loaded until the leaks are counted: those of an unloaded one have no name.
extern "C" int dlclose(void*)
{
    return 0;
}

// The address sanitizer takes the variables that libraries keep for each thread from a guess at how an old libc laid
// them out, and now and then that guess crashes the count of leaks. It finds them without it, by following pointers.
extern "C" const char* __asan_default_options()
{
    return "intercept_tls_get_addr=0";
}

extern "C" const char* __lsan_default_options()
{
    return "print_suppressions=0";
}

extern "C" const char* __ubsan_default_options()
{
    return "print_stacktrace=1";
}
