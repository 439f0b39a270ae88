// What the sanitizers let pass. Only faults inside other people's libraries belong here, each with its reason.

// The web engine deletes some of its objects under another size than they have. The leak checker misreads the
// thread-local blocks of libraries that are loaded late, such as OpenGL's, and crashes now and then.
extern "C" const char *__asan_default_options()
{
    return "new_delete_type_mismatch=0:intercept_tls_get_addr=0";
}

extern "C" const char *__lsan_default_suppressions()
{
    // By library, since the stack of a leak ends in the first function of theirs. Our code calls the last three nowhere.
    return "leak:libQt6WebEngineCore\n" // leaves its services standing at the end
           "leak:libfontconfig\n"       // keeps its settings under pointers that the checker cannot follow
           "leak:libavutil\n"           // Qt's player forgets a few options of each film's decoder
           "leak:libsrt\n";             // comes with that player, and now and then keeps an object
}
