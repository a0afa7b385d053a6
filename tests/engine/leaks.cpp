// The graphics driver keeps memory when it is unloaded at the end. Its frames have no module by then, or that of a file
// which was mapped to its place.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() { return "leak:<unknown module>\nleak:gconv-modules.cache"; }
extern "C" const char* __lsan_default_options();
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
