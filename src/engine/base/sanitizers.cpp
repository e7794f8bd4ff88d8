#if __has_feature(address_sanitizer)

// Built into the program by name: what libraries of the system never give back is no leak of the game's.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\n"; }

extern "C" const char* __lsan_default_options();
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }

// The graphics driver stays loaded: its memory is then seen to be in use, and reports can name their places.
extern "C" int dlclose(void*) noexcept;
extern "C" int dlclose(void*) noexcept { return 0; }

#endif
