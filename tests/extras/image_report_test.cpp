// What the log says about an image with the game's own code, here a few bytes of it.
#include "extras/image_report/image_report.h"

#include <random>
#include <string>

#include "app/settings.h"
#include "extras/image_report/original_arguments.h"
#include "guest/processor.h"
#include "support/title_test.h"
#include "title/rooms/door_link.h"

namespace {

class ImageReportTest : public TitleTest {
  protected:
    // The image runs the first of these itself; the others have C++ bodies.
    static constexpr u32 encounter_create = 0x5CDF0, encounter_reset = 0x5CD40, get_language = 0x154283;

    static void put_code(u32 address, std::initializer_list<int> bytes) {
        for (const int byte : bytes) {
            *guest::host(address++) = static_cast<u8>(byte);
        }
    }

    static std::string report() {
        guest::code_loaded();
        testing::internal::CaptureStderr();
        extras::report_image();
        return testing::internal::GetCapturedStderr();
    }

    static void expect(const char* text, bool is_there = true) {
        const std::string log = report();
        EXPECT_EQ(log.find(text) != log.npos, is_there) << text << "\nin\n" << log;
    }
};

TEST_F(ImageReportTest, NamesWhatIsNotAsAssumed) {
    EXPECT_EQ(report(), "") << "this image has no code of the game's";

    put_code(encounter_create, {0xC3});
    expect("doors open", false);
    *title::door_swing_shape.as<f32>() = 1;
    expect("0x209B98 is 1: doors open too far");

    put_code(get_language, {0x85, 0xC0, 0x74, 0x01, 0x90, 0xC2, 8, 0});  // test eax,eax; jz +1; nop; ret 8
    expect("sdk_get_language takes 2 words from the stack, not the 0 of its declaration");
}

TEST_F(ImageReportTest, FindsWhoCallsLibrariesThatNobodyHasWritten) {
    constexpr u32 unwritten = 0x190800;
    put_code(unwritten - 1, {0xCC, 0x55});
    put_code(encounter_create, {0xE8, 0x0B, 0x3A, 0x13, 0x00, 0xC3});
    static_assert(encounter_create + 5 + 0x133A0B == unwritten);
    expect("0x00190800 of Direct3D has no C++ body: the game may stand still where 0x0005CDF0 calls it");
}

TEST_F(ImageReportTest, FindsArgumentsThatADeclarationLacks) {
    struct Case {
        std::initializer_list<int> code;
        u32 words, registers;
    };
    const Case cases[] = {
        // push ebp; mov ebp,esp; push ecx; push ebx; mov ebx,[ebp+12]; mov [ebp-4],ebx; ret
        {{0x55, 0x8B, 0xEC, 0x51, 0x53, 0x8B, 0x5D, 12, 0x89, 0x5D, 0xFC, 0xC3}, 2, 0},
        // sub esp,8; push esi; fld dword [esp+24]; fstp qword [esp+4]; xor eax,eax; mov esi,[eax+edx*4]; ret
        {{0x83, 0xEC, 8, 0x56, 0xD9, 0x44, 0x24, 24, 0xDD, 0x5C, 0x24, 4, 0x33, 0xC0, 0x8B, 0x34, 0x90, 0xC3},
         3,
         1 << EDX},
        // fmul dword [esp+4]; fstp dword [ecx]; mov [esp+8],eax; mov eax,[esp+8]; jz +0; mov al,bl; call; mov eax,esi
        {{0xD8, 0x4C, 0x24, 4,    0xD9, 0x19, 0x89, 0x44, 0x24, 8, 0x8B, 0x44, 0x24,
          8,    0x74, 0,    0x88, 0xD8, 0xE8, 0,    0,    0,    0, 0x8B, 0xC6},
         1,
         1 << ST0 | 1 << ECX | 1 << EAX | 1 << EBX},
        {{0x83, 0xC8, 0xFF, 0x8D, 0x4C, 0x24, 8, 0xC3}, 0, 0},  // or eax,-1; lea ecx,[esp+8]; ret
        // mov edi,edi; lea ecx,[ecx]; mov eax,[edi+ecx]; ret
        {{0x8B, 0xFF, 0x8D, 0x49, 0, 0x8B, 0x04, 0x39, 0xC3}, 0, 1 << EDI | 1 << ECX},
    };
    for (const Case& each : cases) {
        put_code(encounter_create, each.code);
        const extras::GivenArguments read = extras::arguments_read_by(encounter_create);
        EXPECT_EQ(read.words, each.words) << &each - cases;
        EXPECT_EQ(read.registers, each.registers) << &each - cases;
    }

    put_code(encounter_create, {0x8B, 0x44, 0x24, 0x20, 0x03, 0xC1, 0xC3});  // mov eax,[esp+32]; add eax,ecx; ret
    expect("staged_encounter_create reads 8 words of the stack, not the ");
    expect("staged_encounter_create expects an argument in ecx, which its declaration lacks");
}

TEST_F(ImageReportTest, FindsMethodsThatNobodyHasWritten) {
    put_code(encounter_create, {0xC3});
    *guest::host<u32>(0x20F08C) = 0x1A6000;
    expect("0x001A6000, a method of sound streams, has no C++ body");
}

TEST_F(ImageReportTest, FindsWhoSetsAWordThatNoCppSets) {
    const auto put_writer = [](u32 function) {
        put_code(function, {0xA3, 0x74, 0x53, 0x32, 0x00, 0xC3});  // mov [325374h],eax; ret
    };
    put_code(encounter_create, {0xC3});
    expect("nothing in the image sets 0x325374");
    put_writer(encounter_reset);
    expect("only staged_encounter_reset in the image sets 0x325374");
    put_writer(encounter_create);
    expect("0x325374", false);
}

TEST_F(ImageReportTest, SurvivesAnyImage) {
    std::mt19937 random(1);
    for (u32 address = 0x11000; address < 0x220000; address += sizeof(u32)) {
        *guest::host<u32>(address) = random();
    }
    app::Settings& settings = app::settings();
    const bool before = std::exchange(settings.debug_logs, true);
    EXPECT_NE(report(), "");
    settings.debug_logs = before;
    start_sample_title();  // other tests take the image as it is
}

}  // namespace
