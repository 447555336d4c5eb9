// A test that writes command streams for the graphics chip into the console's memory, as titles do.
#pragma once

#include <vector>

#include "kernel/memory.h"
#include "nv2a/chip/push_buffer_walker.h"
#include "support/guest_test.h"

class GraphicsChipTest : public GuestTest {
  protected:
    void SetUp() override {
        memory_ = kernel::MmAllocateContiguousMemoryEx(memory_size, 0, ~0u, guest::page_size, read_write).address;
        ASSERT_NE(memory_, 0u);
        buffer_.get = physical(0);
        registers_.put = registers_.get = buffer_.get;
    }
    void TearDown() override { kernel::MmFreeContiguousMemory(Ptr<void>{memory_}); }

    static constexpr u32 memory_size = 4 << 20, read_write = 4;

    /// A place in the test's memory, as the chip names it.
    u32 physical(u32 offset) const { return (memory_ + offset) & 0x3FF'FFFF; }
    u32& word(u32 offset) { return *guest::host<u32>(memory_ + offset); }

    static constexpr u32 header(nv2a::Method method, u32 count, bool increases = true) {
        return static_cast<u32>(method) | count << 18 | (increases ? 0 : 0x4000'0000);
    }

    void put_words(std::initializer_list<u32> words) {
        for (const u32 value : words) {
            word(end_) = value;
            end_ += 4;
        }
    }
    void put(nv2a::Method method, std::initializer_list<u32> words) {
        put_words({header(method, static_cast<u32>(words.size()))});
        put_words(words);
    }

    /// Lets the chip carry out what has been put.
    void run() {
        registers_.put = physical(end_);
        nv2a::push_buffer_walk(buffer_, *chip_, registers_);
        EXPECT_EQ(registers_.get, registers_.put);
    }

    u32 end_ = 0;  // of the stream, in the test's memory
    nv2a::PushBuffer buffer_;
    nv2a::DmaRegisters registers_;
    std::unique_ptr<nv2a::GraphicsChip> chip_ = std::make_unique<nv2a::GraphicsChip>();

  private:
    u32 memory_ = 0;
};
