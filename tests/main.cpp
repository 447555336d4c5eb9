// Runs all tests of the program.
#include <gtest/gtest.h>

#ifdef __SANITIZE_ADDRESS__
// The layers that check our use of the graphics driver lose some memory. They must stay loaded to be known by name.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libVkLayer_";
}
extern "C" const char* __lsan_default_options() {
    return "print_suppressions=0";
}
extern "C" int dlclose(void*) {
    return 0;
}
#endif

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    return RUN_ALL_TESTS();
}
