// Runs all tests of the program.
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <string_view>

#include "guest/guest.h"
#include "runtime/later_writes.h"
#include "support/virtual_display.h"

#ifdef __SANITIZE_ADDRESS__
// These lose some memory: the layers that check our use of the graphics driver and report what we forget there, the
// driver without a card, and the desktop's message bus. They must stay loaded to be known by name.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libVkLayer_\nleak:libvulkan_lvp\nleak:libdbus";
}
extern "C" const char* __lsan_default_options() {
    return "print_suppressions=0";
}
extern "C" int dlclose(void*) {
    return 0;
}
#endif

/// Guest address 0 is readable memory that nobody may write to: a test that leaves something there has used a null
/// pointer.
class NullPointerCheck : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override {
        constexpr u32 size = 0x4000;
        u8* const memory = guest::host(0);
        u8* const written = std::find_if(memory, memory + size, [](u8 byte) { return byte != 0; });
        if (written != memory + size) {
            ADD_FAILURE() << "Something was written through a null pointer, to " << written - memory;
            std::fill_n(memory, size, u8{0});
        }
    }
};

/// A process that begins as a copy of this one would wait for ever for what is still to be written.
class LateWritesEnd : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override { runtime::finish_writing(); }
};

/// The program starts itself to show a message to the player. Tests that expect one name a file for it.
static bool takes_message(int count, char** arguments) {
    const bool is_message = count == 4 && std::string_view(arguments[1]) == "--message";
    if (const char* const file = std::getenv("FILE_FOR_MESSAGE"); is_message && file) {
        std::ofstream(file) << arguments[3];
    }
    return is_message;
}

int main(int count, char** arguments) {
    if (takes_message(count, arguments)) {
        return 0;
    }
    testing::InitGoogleTest(&count, arguments);
    setenv("RECOMP_FILL_FREED", "1", true);
    leave_the_desktop();
    guest::memory_create();
    testing::UnitTest::GetInstance()->listeners().Append(new NullPointerCheck);
    testing::UnitTest::GetInstance()->listeners().Append(new LateWritesEnd);
    return RUN_ALL_TESTS();
}
