// What the traces tell, and what the hooks around the world's functions change.
#include "extras/traces/script_trace.h"

#include "support/hero_test.h"
#include "title/files/file_stream.h"
#include "title/models/model_instance.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/script/script_machine.h"
#include "title/script/script_operand.h"

using namespace title;

namespace {

using TraceTest = HeroTest;

// Fills an argument area as the script machine would hand it over and compares the whole line, so
// the separators are tested too. An object stands before its value with an equals sign, or alone
// if it is the value itself. Text at an unreadable address becomes a question mark.
TEST_F(TraceTest, ArgumentsReadAsInAScript) {
    const GuestLocal<ScriptCommandDesc> command;
    const GuestLocal<ScriptArgumentArea> area;
    const struct {
        ScriptValueType type;
        bool has_object;
        PropertyValue value;
        const char* text;
    } cases[] = {
        {ScriptValueType::number, false, {std::bit_cast<u32>(2.5f)}, "2.5"},
        {ScriptValueType::number, true, {std::bit_cast<u32>(7.0f)}, "hero=7"},
        {ScriptValueType::text, false, {make_text("Door1").address}, "\"Door1\""},
        {ScriptValueType::text, false, {0xC0000000}, "\"?\""},
        {ScriptValueType::object, true, {}, "hero"},
        {ScriptValueType::three_floats, false, {std::bit_cast<u32>(1.0f), 0, std::bit_cast<u32>(-3.0f)}, "(1 0 -3)"},
        {ScriptValueType::path, true, {make_text("Way").address}, "hero=Way"},
    };
    std::string all;
    for (const auto& each : cases) {
        // The old count is the index of the new argument, so types, values and slots stay in step.
        const u32 i = command->argument_count++;
        command->argument_types[i] = each.type;
        area->values[i] = each.value;
        // The slot points into the area rather than holding the value, so the area must outlive
        // the call below.
        area->slots[i] = {each.has_object ? hero : nullptr, Ptr<PropertyValue>::of(area->values[i])};
        all += (i ? ", " : "") + std::string(each.text);
    }
    EXPECT_EQ(extras::script_arguments_text(*command, Ptr<ScriptArgument>::of(area->slots[0])), all);
}

TEST_F(TraceTest, DoorsOpenFasterForTheGamesOwnCode) {
    const Ptr<MultiPartModel> model = hero_models[0].model;
    // Calls the function that starts animations with its own arguments.
    const auto call_from = [&](u32 address) {
        // Each push lowers the stack by four bytes, so the same offset of 24 fetches the next
        // argument, from the last to the first. The call goes through eax and needs no relative
        // distance, so the same bytes work at any address.
        put_code(address, {0xFF, 0x74, 0x24, 0x18, 0xFF, 0x74, 0x24, 0x18, 0xFF, 0x74, 0x24, 0x18,  // push [esp+24]
                           0xFF, 0x74, 0x24, 0x18, 0xFF, 0x74, 0x24, 0x18, 0xFF, 0x74, 0x24, 0x18,  // six times
                           0xB8, 0xB0, 0x2D, 0x14, 0x00, 0xFF, 0xD0, 0x83, 0xC4, 0x18, 0xC3});      // call 142DB0
        Original<void(Ptr<MultiPartModel>, PlayMode, u32, u32, f32, f32)>{address}(model, PlayMode::once, 0, 10, 30, 0);
        return model->owner->rate;
    };
    // The caller's address decides: from here 30 becomes 54, which is 1.8 times as fast. The same
    // call from another place, or from C++, keeps its 30.
    EXPECT_FLOAT_EQ(call_from(0xD8700), 54);
    EXPECT_EQ(call_from(0xDF000), 30);
    multi_part_model_play(model, PlayMode::once, 0, 10, 30, 0);
    EXPECT_EQ(model->owner->rate, 30);
}

TEST_F(TraceTest, FilesThatAreClosedTwiceAreNamed) {
    const auto stream = heap_new<FileStream>();
    // This stream was never opened, so the log has no file name to show and writes a question
    // mark.
    stream->is_inert = 1;
    testing::internal::CaptureStderr();
    file_stream_close(stream);
    EXPECT_NE(testing::internal::GetCapturedStderr().find(": never opened (?)"), std::string::npos);
}

}  // namespace
