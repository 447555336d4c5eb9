// Command streams: how the chip follows them, and what becomes of damaged ones.
#include "nv2a/chip/push_buffer_walker.h"

#include <random>

#include "nv2a/chip/chip_registers.h"
#include "support/graphics_chip_test.h"

namespace nv2a {
namespace {

// Writes command streams word by word into guest memory, lets the chip follow them and checks
// which registers and memory they have changed. The place where writing goes on, end_, is also
// where run stops reading, so tests move it to jump ahead, to hold back words or to promise words
// that do not come. The chip and its reading position persist from one run to the next within a
// test, which lets a stream continue and obliges tests that start over to set the position back.
class PushBufferTest : public GraphicsChipTest {};

constexpr u32 jump_to(u32 address) {
    return address | 1;
}
constexpr u32 call_of(u32 address) {
    return address | 2;
}
constexpr u32 end_of_call = 0x2'0000;

TEST_F(PushBufferTest, FollowsJumpsAndCalls) {
    word(0x100) = header(Method::fog_mode, 1);  // a block that is called
    word(0x104) = 11;
    word(0x108) = call_of(physical(0x200));  // calls do not nest
    word(0x10C) = end_of_call;
    // Words without effect, among them a return outside a call, must not stop the stream. The last
    // word is a second form of jump, marked by 0x2000'0000 instead of bit 0, and the stream goes
    // on at 0x300.
    put_words({0, end_of_call, 3, 0x1'0000, call_of(physical(0x100)), 0x2000'0000 | physical(0x300)});
    end_ = 0x300;
    put(Method::blend_source, {5, 6});
    // With false the three words go to one register, so the last one, 3, stays and the next
    // register keeps 0.
    put_words({header(Method::fog_parameters, 3, false), 1, 2, 3});
    run();
    EXPECT_EQ(chip_->word(Method::fog_mode), 11);
    EXPECT_EQ(chip_->word(Method::blend_source), 5);
    EXPECT_EQ(chip_->word(Method::blend_destination), 6);
    EXPECT_EQ(chip_->word(Method::fog_parameters), 3);
    EXPECT_EQ(chip_->word(Method::fog_parameters, 1), 0);
    EXPECT_EQ(buffer_.unknown_words, 2);
}

TEST_F(PushBufferTest, CallsABlockThatJumpsAsOftenAsItIsTold) {
    // The called block at once jumps elsewhere. Its end must still lead back behind the call, not
    // behind the jump.
    word(0x100) = jump_to(physical(0x200));
    word(0x200) = header(Method::fog_mode, 1);
    word(0x204) = 11;
    word(0x208) = end_of_call;
    for (int i = 0; i < 6; ++i) {
        put_words({call_of(physical(0x100))});
    }
    put(Method::blend_source, {5});
    run();
    // The counts are indexed by the register's offset divided by 4.
    EXPECT_EQ(chip_->uses[0][static_cast<u32>(Method::fog_mode) / 4], 6);
    EXPECT_EQ(chip_->word(Method::blend_source), 5);
}

TEST_F(PushBufferTest, LosesNothingBetweenTwoWritesOfTheRegister) {
    put_words({jump_to(physical(0x100))});
    end_ = 0x100;
    put(Method::blend_source, {1, 2});
    // The header promises two words and one has arrived, so the chip must remember in mid-command
    // where the next word belongs.
    end_ -= 4;  // the second word comes later
    run();
    EXPECT_EQ(chip_->word(Method::blend_destination), 0);
    end_ += 4;
    // The last commands before the ring's end, and its jump to the begin, come with the next write.
    put(Method::fog_mode, {7});
    put_words({jump_to(physical(0))});
    // The first word has been read already, so the new commands may take its place, as in a ring
    // that begins again.
    end_ = 0;
    put(Method::fog_colour, {8});
    run();
    EXPECT_EQ(chip_->word(Method::blend_destination), 2);
    EXPECT_EQ(chip_->word(Method::fog_mode), 7);
    EXPECT_EQ(chip_->word(Method::fog_colour), 8);
}

TEST_F(PushBufferTest, BeginsWhereTheTitleHasAllocatedIt) {
    EXPECT_EQ(push_buffer_begin(physical(0x500)), physical(0));
    u32& first_word = *guest::host<u32>(guest::contiguous_window);
    // This word belongs to guest memory that outlives the test, so it is kept and put back below.
    const u32 before = std::exchange(first_word, jump_to(physical(0x200)));
    EXPECT_EQ(push_buffer_begin(physical(0x500)), physical(0x200));
    first_word = before;
}

TEST_F(PushBufferTest, GivesUpStreamsWithoutEnd) {
    // A loop without an exit, a jump to the first address after the memory, and a call far outside
    // it.
    const u32 lost_places[] = {jump_to(physical(0)), jump_to(guest::ram_size), call_of(0x0FFF'FFF0)};
    for (const u32 word_after : lost_places) {
        end_ = 0;
        put(Method::fog_mode, {1});
        put_words({word_after});
        // Reading never arrives at this end, so run has to give up by itself.
        end_ = 0x1000;
        run();
        buffer_.get = physical(0);
    }
    // The loop could set the register for ever. A small count shows that it was left after a few
    // rounds.
    EXPECT_LT(chip_->uses[0][static_cast<u32>(Method::fog_mode) / 4], 10);
}

TEST_F(PushBufferTest, WritesFencesAndReportsIntoTheirMemory) {
    // An object in the chip's own memory, which begins at offset 0x800 of the test's.
    const u32 handle = 0xF00D;
    *guest::host<u32>(handle_table_register) = 0x1'0000;
    u32* const entry = guest::host<u32>(instance_memory + 0x1FF8);
    entry[0] = handle;
    // The entry holds the object's address in units of 16 bytes: 0x3000 >> 4 is 0x300.
    entry[1] = 0x8000'0000 | 0x3000 >> 4;
    u32* const object = guest::host<u32>(instance_memory + 0x3000);
    // The upper twelve bits are an offset to add to the address in the third word: 0x8000'0003 >>
    // 20 is 0x800. The fence at 0x10 therefore lands at 0x810, and the report at 0x20 lands at
    // 0x820.
    object[0] = 0x8000'0003;
    object[2] = physical(0) | 3;

    put(Method::memory_semaphores, {handle, handle});
    put(Method::semaphore_offset, {0x10, 1234});
    put(Method::count_report, {0x0100'0020});
    // The report is expected to be 0, so other values must stand there first to show that it was
    // written.
    word(0x820) = word(0x828) = 99;
    run();
    EXPECT_EQ(word(0x810), 1234);
    EXPECT_EQ(word(0x820), 0);
    EXPECT_EQ(word(0x828), 0);

    // Without an object, low offsets are the title's own code and data.
    const u32 before = *guest::host<u32>(0x10010);
    put(Method::memory_semaphores, {0});
    // The inverted value differs from the present one in each bit, so a write could not go
    // unnoticed.
    put(Method::semaphore_offset, {0x10010, ~before});
    run();
    EXPECT_EQ(*guest::host<u32>(0x10010), before);
}

/// A stream that makes sense, but for some words.
TEST_F(PushBufferTest, SurvivesDamagedStreams) {
    // The fixed seed repeats the same damage in every run. Nothing is compared: the test passes if
    // each run returns without a crash.
    std::mt19937 random(12);
    const auto any = [&](u32 count) { return static_cast<u32>(random()) % count; };
    for (u32 stream = 0; stream < 100; ++stream) {
        end_ = 0;
        while (end_ < 0x2000) {
            put(Method::clip_x,
                {256 << 16, 128 << 16, 0x128, 1024 << 16 | 1024, physical(0x10'0000), physical(0x18'0000)});
            put(Method::vertex_mode, {any(3)});
            put(Method::texture_offset, {physical(any(memory_size)), static_cast<u32>(random()), 0x10101});
            put(Method::array_offsets, {physical(any(memory_size))});
            put(Method::array_formats, {any(7) | any(5) << 4 | any(256) << 8});
            put(Method::begin_end, {any(12)});
            put(Method::index_range, {static_cast<u32>(random())});
            put(Method::begin_end, {0});
            put(Method::semaphore_offset, {static_cast<u32>(random()), 1});
            put(Method::clear, {any(256)});
        }
        const u32 end = end_;
        for (u32 damages = any(60); damages > 0; --damages) {
            // Jumps and calls may also lead up to 0x3000, past the stream's end, or back into it
            // and so form loops.
            const u32 words[] = {static_cast<u32>(random()), 1u << any(32), jump_to(physical(any(0x3000))),
                                 call_of(physical(any(0x3000)))};
            word(any(end / 4) * 4) = words[any(4)];
        }
        end_ = end;
        // The chip is kept, so each stream also meets the state that the damaged ones before it
        // have left.
        buffer_.get = physical(0);
        registers_.get = physical(0);
        run();
    }
}

}  // namespace
}  // namespace nv2a
