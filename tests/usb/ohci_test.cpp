// The USB host controller, driven as a title's own USB driver does: by registers and lists of descriptors.
#include <atomic>
#include <chrono>
#include <random>
#include <thread>

#include "support/guest_test.h"
#include "usb/ohci_controller.h"

namespace {

using namespace usb;

constexpr u32 setup = 0, out = 1, in = 2;  // directions
// These are condition codes, which the controller leaves in the top four bits of a transfer's
// first word.
constexpr u32 no_error = 0, stalled = 4, data_underrun = 9;

class OhciTest : public GuestTest {
  protected:
    void SetUp() override {
        GuestTest::SetUp();
        memory_ = kernel::heap_allocate(memory_size, guest::page_size);
        hc_.pad_count = 1;
        ohci_reset(hc_);
    }
    void TearDown() override {
        // The pad keeps its address outside the controller, so without this a test that changes it
        // would affect the next one.
        usb_gamepad_reset(0);
        kernel::heap_free(memory_);
    }

    u32 read(u32 index, u32 width = 4) { return ohci_read(hc_, 4 * index, width); }
    void write(u32 index, u32 value) { ohci_write(hc_, 4 * index, value, 4); }
    u32& word(u32 offset) { return *guest::host<u32>(memory_ + offset); }

    /// Starts the controller, with an endpoint in the control list and one in the periodic list.
    void start() {
        // The upper half is the largest packet, 8 bytes; the low bits say address 0, endpoint 0.
        // The reports below come from endpoint 1, whose number begins at bit 7, in packets of up
        // to 32 bytes.
        word(control_endpoint) = 8 << 16;
        word(report_endpoint) = 32 << 16 | 1 << 7;
        for (const u32 endpoint : {control_endpoint, report_endpoint}) {
            // Equal tail and head mean that the endpoint has nothing to do yet.
            word(endpoint + 4) = word(endpoint + 8) = memory_ + first_transfer;
            word(endpoint + 12) = 0;
        }
        // The shared area begins with 32 list heads, one of which is used in each frame. With the
        // same endpoint in all of them, reports are served in every frame.
        for (u32 i = 0; i < 32; ++i) {
            word(shared + 4 * i) = memory_ + report_endpoint;
        }
        // The title may give an address with its top bit set; it must lead to the same memory as
        // the plain addresses in the lists.
        write(HcHCCA, 0x8000'0000 | memory_);
        write(HcControlHeadED, memory_ + control_endpoint);
        write(HcInterruptEnable, interrupt_master | interrupt_root_hub | interrupt_done_head);
        // 0x80 puts the controller into its operational state, bit 4 turns on the control list and
        // bit 2 the periodic one.
        write(HcControl, 0x80 | 1 << 4 | 1 << 2);
        ohci_tick(hc_);
    }

    struct Packet {
        u32 direction;
        u32 length;
        bool may_be_short = false;
    };
    struct Done {
        u32 condition;
        u32 left;  // bytes of the buffer that were not used
        bool operator==(const Done&) const = default;
    };

    /// Lets an endpoint work through packets that share one buffer; returns how they ended.
    std::vector<Done> transfer(u32 endpoint, std::vector<Packet> packets) {
        u32 place = buffer, transfer = first_transfer;
        for (const Packet& packet : packets) {
            // The condition starts as 15, so a transfer that still shows 15 afterwards was never
            // reached. Bit 18 allows a packet to be shorter than its buffer.
            word(transfer) = packet.direction << 19 | u32{packet.may_be_short} << 18 | 0xF000'0000;
            // A buffer address of 0 marks a packet without data.
            word(transfer + 4) = packet.length ? memory_ + place : 0;
            word(transfer + 8) = memory_ + transfer + 16;
            // The end is the address of the last byte, not the one behind it, which is why one is
            // added where the rest is computed.
            word(transfer + 12) = memory_ + place + packet.length - 1;
            place += packet.length;
            transfer += 16;
        }
        // The tail names the place behind the last transfer, where the controller stops. Writing
        // the head afresh also clears the halt bit that an earlier failure left in it.
        word(endpoint + 4) = memory_ + transfer;
        word(endpoint + 8) = memory_ + first_transfer;
        ohci_tick(hc_);
        std::vector<Done> done;
        for (u32 i = 0; i < packets.size(); ++i) {
            const u32 at = first_transfer + 16 * i;
            // The controller moves the buffer address on, and sets it to 0 once the buffer is
            // full. 18 bytes in a buffer of 64 thus leave 46.
            done.push_back({word(at) >> 28, word(at + 4) ? word(at + 12) + 1 - word(at + 4) : 0});
        }
        EXPECT_EQ(word(shared + 0x84), read(HcDoneHead));
        // Until this is acknowledged, the controller hands over no further finished transfers, and
        // the next call would get nothing.
        write(HcInterruptStatus, interrupt_done_head);
        return done;
    }

    /// The same for a control request.
    std::vector<Done> request(const SetupPacket& packet, std::vector<Packet> packets) {
        *guest::host<SetupPacket>(memory_ + buffer) = packet;
        // The request itself takes the first 8 bytes of the shared buffer, so the data of a reply
        // begins at buffer + 8.
        packets.insert(packets.begin(), {setup, 8});
        return transfer(control_endpoint, std::move(packets));
    }

    static constexpr u32 memory_size = 0x2000;
    static constexpr u32 shared = 0, control_endpoint = 0x100, report_endpoint = 0x110;
    static constexpr u32 first_transfer = 0x200, buffer = 0x1000;

    OhciController hc_;
    u32 memory_ = 0;
};

TEST_F(OhciTest, KeepsRegisters) {
    EXPECT_EQ(read(HcRevision), 0x10u);
    EXPECT_EQ(read(HcFmInterval), 0x27782EDFu);
    EXPECT_EQ(read(HcRhDescriptorA), 0x202u);
    // Only the power bit is set: a pad shows up at a later tick, not at the reset.
    EXPECT_EQ(read(HcRhPortStatus1), 0x100u);
    EXPECT_EQ(read(HcRhPortStatus1 + 2), 0u) << "there are two ports";

    write(HcRevision, 5);
    EXPECT_EQ(read(HcRevision), 0x10u);
    write(HcRhDescriptorA, 0x1234'5678);
    // The low byte, the number of ports, cannot be written; the rest can.
    EXPECT_EQ(read(HcRhDescriptorA), 0x1234'5602u);
    write(HcFmInterval, 0x1122'3344);
    // Narrow writes change just their own bytes: 0x11223344 becomes 0x1122AA44, then 0xBBCCAA44.
    ohci_write(hc_, 4 * HcFmInterval + 1, 0xAA, 1);
    ohci_write(hc_, 4 * HcFmInterval + 2, 0xBBCC, 2);
    EXPECT_EQ(read(HcFmInterval), 0xBBCC'AA44u);
    EXPECT_EQ(ohci_read(hc_, 4 * HcFmInterval + 2, 2), 0xBBCCu);
    EXPECT_EQ(ohci_read(hc_, 4 * HcFmInterval + 3, 1), 0xBBu);

    ohci_write(hc_, 0x64, 1, 4);
    EXPECT_EQ(ohci_read(hc_, 0x64, 4), 0u);
    EXPECT_EQ(ohci_read(hc_, 0xFFC, 4), 0u);

    // Ones written here add bits, and ones written to HcInterruptDisable remove them; zeros change
    // nothing in either.
    write(HcInterruptEnable, 0x8000'0042);
    write(HcInterruptDisable, 2);
    EXPECT_EQ(read(HcInterruptEnable), 0x8000'0040u);
    EXPECT_EQ(read(HcInterruptDisable), 0u);
    write(HcControl, 0xBF);
    // Bit 0 asks for a reset. It is done at once and reads as 0 afterwards, clears the state bits
    // of HcControl but not the lower six, and turns off the interrupts.
    write(HcCommandStatus, 7);
    EXPECT_EQ(read(HcControl), 0x3Fu);
    EXPECT_EQ(read(HcCommandStatus), 6u);
    EXPECT_EQ(read(HcInterruptEnable), 0u);

    const u32 frame = read(HcFmNumber);
    // No tick comes in between: the reads alone move the frame number on, one frame for these
    // eight.
    for (u32 i = 0; i < 8; ++i) {
        read(HcFmNumber);
    }
    EXPECT_EQ(read(HcFmNumber), frame + 1) << "a title that waits for the next frame goes on";
}

TEST_F(OhciTest, LetsPadsArriveAndResetsPorts) {
    write(HcInterruptEnable, interrupt_root_hub);
    ohci_tick(hc_);
    EXPECT_EQ(read(HcInterruptStatus), 0u) << "nothing happens without the master enable";
    write(HcInterruptEnable, interrupt_master);
    ohci_tick(hc_);
    // The frame bit shows up although its interrupt was not enabled; enabling decides about
    // interrupts, not about the status.
    EXPECT_EQ(read(HcInterruptStatus), interrupt_root_hub | interrupt_frame);
    // The pad is connected (bit 0), the port has power (bit 8), and bit 16 reports the change.
    EXPECT_EQ(read(HcRhPortStatus1), 0x1'0101u);
    write(HcInterruptStatus, interrupt_root_hub);
    // Written bits are commands: bit 16 acknowledges the arrival and bit 4 resets the port. The
    // reset is over at once, which enables the port (bit 1), sets bit 20 and raises the root hub
    // interrupt again.
    write(HcRhPortStatus1, 0x1'0010);
    EXPECT_EQ(read(HcRhPortStatus1), 0x10'0103u);
    EXPECT_EQ(read(HcInterruptStatus), interrupt_root_hub | interrupt_frame);
    ohci_write(hc_, 4 * HcRhPortStatus1 + 2, 0x10, 2);
    // Writing bit 0 disables the port, though when read that bit means that a pad is connected.
    write(HcRhPortStatus1, 1);
    EXPECT_EQ(read(HcRhPortStatus1), 0x101u);
    write(HcRhPortStatus1 + 1, 2);
    EXPECT_EQ(read(HcRhPortStatus1 + 1), 0x100u) << "an empty port cannot be enabled";
}

TEST_F(OhciTest, AnswersControlRequests) {
    start();
    using Result = std::vector<Done>;
    const SetupPacket get_device{0x80, 6, 0x100, 0, 64};
    // The 18 bytes of the descriptor are spread over two packets, and one tick gets through the
    // whole request.
    EXPECT_EQ(request(get_device, {{in, 8}, {in, 10}, {out, 0}}), Result({{0, 0}, {0, 0}, {0, 0}, {0, 0}}));
    // These are the bytes 0x12, 0x01, 0x10 and 0x01 with the lowest first: the length 18, the
    // descriptor's type and the USB version.
    EXPECT_EQ(word(buffer + 8), 0x0110'0112u);
    EXPECT_EQ(request(get_device, {{in, 64, true}}), Result({{no_error, 0}, {no_error, 64 - 18}}));
    // The same short reply is an error without the flag. It halts the endpoint, so the last packet
    // keeps its 15.
    EXPECT_EQ(request(get_device, {{in, 64}, {out, 0}}), Result({{no_error, 0}, {data_underrun, 64 - 18}, {15, 0}}));
    EXPECT_EQ(word(control_endpoint + 8) & 1, 1u) << "the endpoint is halted";

    const SetupPacket get_text{0x80, 6, 0x300, 0, 64};
    EXPECT_EQ(request(get_text, {{in, 64}}), Result({{no_error, 0}, {stalled, 64}}));

    EXPECT_EQ(request({0, 5, 7, 0, 0}, {{in, 0}}), Result({{0, 0}, {0, 0}}));
    EXPECT_EQ(usb_gamepad_address(0), 7u);
    word(buffer + 8) = 0;
    request(get_device, {{in, 8}});
    EXPECT_EQ(word(buffer + 8), 0u) << "nobody listens to address 0 any more";
    // The low seven bits of an endpoint's first word are the address of its device, so the pad
    // answers again at 7.
    word(control_endpoint) |= 7;
    request(get_device, {{in, 8}});
    EXPECT_EQ(word(buffer + 8), 0x0110'0112u);
}

TEST_F(OhciTest, SendsReports) {
    start();
    using Result = std::vector<Done>;
    // Reports have 20 bytes, which leaves 12 of 32 unused. The second transfer has a buffer of its
    // own at buffer + 32.
    EXPECT_EQ(transfer(report_endpoint, {{in, 32, true}, {in, 20}}), Result({{0, 12}, {0, 0}}));
    EXPECT_EQ(word(buffer) & 0xFFFF, 20u << 8);
    EXPECT_EQ(word(buffer + 32) & 0xFFFF, 20u << 8);

    constexpr u32 isochronous = 1 << 15;  // endpoints that the pad does not have
    word(report_endpoint) |= isochronous;
    word(buffer) = 0;
    // The transfer is retired without an error so that the list goes on, but nothing is written.
    EXPECT_EQ(transfer(report_endpoint, {{in, 20}}), Result({{no_error, 20}}));
    EXPECT_EQ(word(buffer), 0u);

    // Without an acknowledgement, nothing more is done.
    word(report_endpoint + 8) = memory_ + first_transfer;
    // This tick hands over a finished transfer that nobody acknowledges, so the next one must
    // leave the head where it was put.
    ohci_tick(hc_);
    word(report_endpoint + 8) = memory_ + first_transfer;
    ohci_tick(hc_);
    EXPECT_EQ(word(report_endpoint + 8), memory_ + first_transfer);
}

TEST_F(OhciTest, SurvivesWhateverTheTitleWrites) {
    start();
    // A fixed seed makes a failure repeatable.
    std::mt19937 random(1);
    const auto address = [&] {
        const u32 value = static_cast<u32>(random());
        constexpr u32 ends[] = {0, guest::ram_size - 8, 0x7FFF'FFF0, 0x83FF'FFF8, 0xFED0'0000, 0xFFFF'FFF0};
        // Seven of eight addresses lie in the test's own memory, so that descriptors link to each
        // other; the others lie at the edges of RAM and of the address space.
        return value % 8 ? memory_ + (value >> 8) % memory_size : ends[(value >> 8) % std::size(ends)];
    };
    using Pages = std::array<u8, 16 * guest::page_size>;  // as far as a transfer reaches
    Pages& first_pages = *guest::host<Pages>(0);
    Pages& last_pages = *guest::host<Pages>(guest::ram_size - sizeof(Pages));
    // Wild transfers may write at both ends of RAM, which other tests use too, so both are put
    // back at the end.
    const Pages first = first_pages, last = last_pages;
    for (u32 round = 0; round < 200; ++round) {
        for (u32 offset = 0; offset < memory_size; offset += 4) {
            // The first word of each group of 16 bytes holds the flags of a descriptor and may be
            // anything; the other three are addresses.
            word(offset) = offset % 16 ? address() : static_cast<u32>(random());
        }
        for (u32 i = 0; i < 20; ++i) {
            ohci_write(hc_, static_cast<u32>(random()) % 0x70, address(), 1 << random() % 3);
        }
        // The random writes may have left interrupts pending, the master enable off or the
        // controller stopped, and then a tick would have little to do. 0xBC is the operational
        // state with all four lists on.
        write(HcInterruptStatus, ~0u);
        write(HcInterruptEnable, interrupt_master);
        write(HcControl, 0xBC);
        const u32 reports = hc_.reports;
        ohci_tick(hc_);
        EXPECT_LE(hc_.reports - reports, 256u) << "lists that lead back to themselves take no time from the title";
    }
    first_pages = first;
    last_pages = last;
}

TEST_F(OhciTest, TheTitleUsesTransfersAgainAsSoonAsTheyAreDone) {
    start();
    std::atomic<bool> is_over = false;
    std::atomic<u32> ticks = 0;
    std::thread controller([&] {
        while (!is_over) {
            ohci_tick(hc_);
            // The title's part of acknowledging is done on this thread, so that the main thread
            // deals with the lists alone.
            write(HcInterruptStatus, interrupt_done_head);
            ++ticks;
            std::this_thread::yield();  // both may have to share a processor
        }
    });
    constexpr u32 report_size = 20, enough_rounds = 5000, enough_ticks = 10;
    // Both threads touch these words at the same time, so plain reads and writes would not do.
    const auto shared_word = [&](u32 offset) { return std::atomic_ref(word(offset)); };
    const auto time_is_up = [end = std::chrono::steady_clock::now() + std::chrono::seconds(2)] {
        return std::chrono::steady_clock::now() > end;
    };
    bool is_served = true;
    for (u32 round = 0; is_served && round < enough_rounds && !time_is_up(); ++round) {
        const u32 count = 1 + round % 3, end = first_transfer + 16 * count;
        for (u32 transfer = first_transfer; transfer < end; transfer += 16) {
            word(transfer) = in << 19;
            word(transfer + 4) = memory_ + buffer;
            word(transfer + 8) = memory_ + transfer + 16;
            word(transfer + 12) = memory_ + buffer + report_size - 1;
        }
        // The halt bit keeps the controller away while the tail moves. Otherwise, after a round
        // with one transfer and before one with two, it would see the old head 0x210 with the new
        // tail 0x220 and start in the middle of the list.
        shared_word(report_endpoint + 8) = 1;  // halted
        shared_word(report_endpoint + 4) = memory_ + end;
        // The head comes last, since it releases the transfers to the controller; they and the
        // tail must be complete by then.
        shared_word(report_endpoint + 8) = memory_ + first_transfer;
        const u32 first_tick = ticks;
        for (bool is_done = false; is_served && !is_done;) {
            // Lateness is read before completion, so a list that is finished between the two reads
            // still counts as served. The limit is in ticks, not in time, as the other thread may
            // not get to run for a while.
            const bool is_late = ticks - first_tick > enough_ticks;
            is_done = shared_word(report_endpoint + 8) == memory_ + end;
            is_served = is_done || !is_late;
            std::this_thread::yield();
        }
        for (u32 transfer = first_transfer; transfer < end; transfer += 16) {
            // Once the head has reached the end, the title may use the transfers again, so their
            // last changes must have been written before the head.
            is_served &= word(transfer + 4) == 0;  // all of the report has come
        }
    }
    is_over = true;
    // The thread uses the controller and the guest memory, so it has to end before the test takes
    // them down.
    controller.join();
    EXPECT_TRUE(is_served);
}

}  // namespace
