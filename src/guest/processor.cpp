// The processor for original code: Unicorn instances that share the guest's memory.
#include "guest/processor.h"

#include <unicorn/unicorn.h>

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <mutex>
#include <utility>

#include "guest/convention.h"
#include "guest/devices.h"
#include "guest/dispatch.h"
#include "guest/divided_access.h"
#include "guest/machine_code.h"
#include "guest/memory.h"
#include "guest/registers.h"

constinit thread_local u32 g_eax = 0, g_ecx = 0, g_edx = 0, g_ebx = 0;
constinit thread_local u32 g_esi = 0, g_edi = 0, g_ebp = 0;
constinit thread_local u32 g_esp = 0;
constinit thread_local u32 g_fs_base = 0;
constinit thread_local f64 g_fp_stack[8] = {};
constinit thread_local u32 g_fp_top = 0;

namespace guest {

constinit thread_local PauseRequest pause_request{};

namespace {

constexpr u8 trap_instruction = 0xF4;  // HLT: ends a run at once

// Only one thread runs original code at a time, as on the console, whose single processor made every
// instruction atomic: the library does not make even the locked ones so between its instances. Threads take
// turns in the order in which they ask, and a turn lasts a millisecond when somebody waits.
class Turns {
  public:
    void begin() {
        std::unique_lock lock(mutex_);
        const u64 ticket = next_ticket_++;
        std::condition_variable& own_change = change_of(ticket);
        while (ticket != served_) {
            if (ticket != served_ + 1) {
                own_change.wait(lock);
            } else if (own_change.wait_for(lock, std::chrono::milliseconds(1)) == std::cv_status::timeout) {
                is_over_.store(true, std::memory_order_relaxed);
            }
        }
    }

    void end() {
        const std::scoped_lock lock(mutex_);
        is_over_.store(false, std::memory_order_relaxed);
        if (++served_ != next_ticket_) {
            change_of(served_).notify_all();
            change_of(served_ + 1).notify_all();  // who watches the time of this turn
        }
    }

    /// Whether the running thread should let the next one go on. Asked before every block of code.
    bool is_over() const { return is_over_.load(std::memory_order_relaxed); }

  private:
    std::condition_variable& change_of(u64 ticket) { return changes_[ticket % std::size(changes_)]; }

    std::mutex mutex_;
    std::condition_variable changes_[64];  // many, so that few of the waiting threads wake for nothing
    u64 next_ticket_ = 0;
    u64 served_ = 0;
    std::atomic<bool> is_over_{false};
};

Turns turns;
std::atomic<u32> code_version{0};

class Processor {
  public:
    Processor();
    ~Processor() { uc_close(engine_); }

    void run(u32 address);
    u32 interrupted() { return is_running_ ? take_registers() : 0; }
    f64 pop();
    f32 xmm0();
    void set_xmm0(f32 value);

    const u32 version = code_version;

  private:
    struct X87 {
        u16 status;  // bits 11-13: the register that is the top of the stack
        u16 tags;    // two bits a register, 3: empty

        u32 top() const { return (status >> 11) & 7; }
        void set_top(u32 top) { status = static_cast<u16>((status & ~0x3800) | ((top & 7) << 11)); }
    };

    void map_memory();
    void map(u32 begin, u32 end, u32 rights);
    void map_around_devices(u32 begin, u32 end);
    static u64 read_device(uc_engine*, u64 offset, unsigned size, void* device);
    static void write_device(uc_engine*, u64 offset, unsigned size, u64 value, void* device);
    void set_thread_block();
    void give_registers();
    u32 take_registers();
    void push_waiting_numbers();
    X87 x87() const;
    void set_x87(X87 state);
    bool is_call_to_nowhere(uc_err error) const;
    ProcessorFault describe(uc_err error, u32 instruction) const;
    [[noreturn]] void fail(uc_err error, u32 instruction);
    static void begin_block(uc_engine* engine, u64, u32, void* self);
    static bool note_bad_access(uc_engine*, uc_mem_type, u64 address, int, s64, void* self);

    uc_engine* engine_ = nullptr;
    PauseRequest pause_request_{};
    u32 bad_address_ = 0;

    // Where in the running block of code to look for its next access to a device
    u32 block_ = 0, next_read_ = 0, next_write_ = 0;
    DividedAccess divided_access_;

    bool is_running_ = false;
    u32 thread_block_ = 0;
    alignas(4096) u8 segment_page_[page_size] = {};
};

thread_local std::unique_ptr<Processor> own_processor;

Processor& processor() {
    if (!own_processor) {
        own_processor = std::make_unique<Processor>();
    }
    return *own_processor;
}

void require(uc_err error, const char* what) {
    if (error != UC_ERR_OK) {
        std::fprintf(stderr, "[BOOT] the processor library cannot %s: %s\n", what, uc_strerror(error));
        std::abort();
    }
}

constexpr int general[] = {UC_X86_REG_EAX, UC_X86_REG_ECX, UC_X86_REG_EDX, UC_X86_REG_EBX, UC_X86_REG_ESP,
                           UC_X86_REG_EBP, UC_X86_REG_ESI, UC_X86_REG_EDI, UC_X86_REG_EIP};

// Addresses that exist only inside the processor, for its segment table.
constexpr u32 segment_page_address = kernel_data + kernel_data_size;
constexpr u32 data_selector = 8;
constexpr u32 thread_block_selector = 16;

Processor::Processor() {
    require(uc_open(UC_ARCH_X86, UC_MODE_32, &engine_), "start");
    map_memory();

    uc_hook hook;
    require(uc_hook_add(engine_, &hook, UC_HOOK_MEM_INVALID, reinterpret_cast<void*>(note_bad_access), this, 1, 0),
            "watch for bad addresses");
    require(uc_hook_add(engine_, &hook, UC_HOOK_BLOCK, reinterpret_cast<void*>(begin_block), this, 1, 0), "take turns");

    // The state in which the console starts a thread: 53-bit x87 precision, no exceptions.
    const u16 x87_control = 0x27F;
    const u32 sse_control = 0x1F80;
    uc_reg_write(engine_, UC_X86_REG_FPCW, &x87_control);
    uc_reg_write(engine_, UC_X86_REG_MXCSR, &sse_control);
    set_x87({0, 0xFFFF});
}

void Processor::map_memory() {
    constexpr u32 data = UC_PROT_READ | UC_PROT_WRITE;
    const u32 code_begin = g_xbox_code_lo & ~(page_size - 1);
    const u32 code_end = (g_xbox_code_hi + page_size - 1) & ~(page_size - 1);
    for (const Region& region : memory_regions()) {
        const u32 end = region.address + region.size;
        if (region.address == ram_window) {
            map(0, code_begin, data);
            map(code_begin, code_end, data | UC_PROT_EXEC);
            map(code_end, end, data);
        } else if (region.address == trap_page) {
            map(trap_page, end, UC_PROT_READ | UC_PROT_EXEC);
        } else {
            map_around_devices(region.address, end);
        }
    }
    require(uc_mem_map_ptr(engine_, segment_page_address, page_size, UC_PROT_READ, segment_page_), "make segments");
}

void Processor::map(u32 begin, u32 end, u32 rights) {
    if (begin < end) {
        require(uc_mem_map_ptr(engine_, begin, end - begin, rights, host(begin)), "reach the guest's memory");
    }
}

void Processor::map_around_devices(u32 begin, u32 end) {
    for (const Device& device : devices()) {
        if (device.address >= begin && device.address < end) {
            map(begin, device.address, UC_PROT_READ | UC_PROT_WRITE);
            require(uc_mmio_map(engine_, device.address, device.size, read_device, const_cast<Device*>(&device),
                                write_device, const_cast<Device*>(&device)),
                    "reach a device");
            begin = device.address + device.size;
        }
    }
    map(begin, end, UC_PROT_READ | UC_PROT_WRITE);
}

u64 Processor::read_device(uc_engine*, u64 offset, unsigned size, void* device) {
    Processor& self = *own_processor;
    self.take_registers();
    return self.divided_access_.read(
        *static_cast<const Device*>(device), static_cast<u32>(offset), size,
        [&](MemoryAccess part) { return find_whole_access(self.next_read_, part, false); });
}

void Processor::write_device(uc_engine*, u64 offset, unsigned size, u64 value, void* device) {
    Processor& self = *own_processor;
    self.take_registers();
    self.divided_access_.write(*static_cast<const Device*>(device), static_cast<u32>(offset), value, size,
                               [&](MemoryAccess part) { return find_whole_access(self.next_write_, part, true); });
}

/// Lets FS begin at the thread's block. The processor library then asks the other segments for the width of the
/// stack pointer, so they are loaded as well.
void Processor::set_thread_block() {
    thread_block_ = g_fs_base;
    constexpr u64 whole_memory = 0x00CF'9300'0000'FFFF;  // 32-bit data from address 0
    const u64 base_address = thread_block_;
    const u64 segments[] = {0, whole_memory,
                            whole_memory | (base_address & 0xFF'FFFF) << 16 | (base_address >> 24) << 56};
    std::memcpy(segment_page_, segments, sizeof(segments));
    uc_x86_mmr table{};
    table.base = segment_page_address;
    table.limit = sizeof(segments) - 1;
    uc_reg_write(engine_, UC_X86_REG_GDTR, &table);
    for (const int data_segment : {UC_X86_REG_SS, UC_X86_REG_DS, UC_X86_REG_ES}) {
        uc_reg_write(engine_, data_segment, &data_selector);
    }
    uc_reg_write(engine_, UC_X86_REG_FS, &thread_block_selector);
}

void Processor::run(u32 address) {
    u32 instruction = address;
    for (;;) {
        pause_request_ = pause_request;
        if (pause_request_.is_made()) {
            pause_request_.pause();
        }
        give_registers();
        turns.begin();
        is_running_ = true;
        const uc_err error = uc_emu_start(engine_, instruction, ~0u, 0, 0);
        is_running_ = false;
        turns.end();
        instruction = take_registers();

        const u32 trap = instruction - 1;
        if (error != UC_ERR_OK) {
            if (!is_call_to_nowhere(error)) {
                fail(error, instruction);
            }
            const u32 target = std::exchange(instruction, *host<u32>(g_esp));
            enter_indirect(target);
        } else if (trap == return_trap) {
            return;
        } else if (const HostFunction function = recomp_lookup(trap)) {
            instruction = *host<u32>(g_esp);
            function();
        } else if (const HostFunction kernel = recomp_lookup_kernel(trap)) {
            trace_indirect(trap);
            instruction = *host<u32>(g_esp);
            kernel();
        }
        // else the thread's turn has ended: go on where the code was
    }
}

/// Whether the code has just called a null or wild pointer, which is logged and returns 0 as for C++ callers.
/// Any other way out of the code means that its stack is damaged.
bool Processor::is_call_to_nowhere(uc_err error) const {
    if ((error != UC_ERR_FETCH_PROT && error != UC_ERR_FETCH_UNMAPPED) || !memory_is_mapped(g_esp, 4)) {
        return false;
    }
    const u32 return_address = *host<u32>(g_esp);
    return return_address == return_trap || call_before(return_address).is_call;
}

void Processor::give_registers() {
    if (thread_block_ != g_fs_base) {
        set_thread_block();
    }
    if (g_fp_top) {
        push_waiting_numbers();
    }
    u32* const values[] = {&g_eax, &g_ecx, &g_edx, &g_ebx, &g_esp, &g_ebp, &g_esi, &g_edi};
    uc_reg_write_batch(engine_, const_cast<int*>(general), reinterpret_cast<void* const*>(values), std::size(values));
}

/// Returns the address of the next instruction.
u32 Processor::take_registers() {
    u32 instruction = 0;
    u32* const values[] = {&g_eax, &g_ecx, &g_edx, &g_ebx, &g_esp, &g_ebp, &g_esi, &g_edi, &instruction};
    uc_reg_read_batch(engine_, const_cast<int*>(general), reinterpret_cast<void**>(const_cast<u32**>(values)),
                      std::size(values));
    return instruction;
}

Processor::X87 Processor::x87() const {
    X87 state{};
    uc_reg_read(engine_, UC_X86_REG_FPSW, &state.status);
    uc_reg_read(engine_, UC_X86_REG_FPTAG, &state.tags);
    return state;
}

void Processor::set_x87(X87 state) {
    uc_reg_write(engine_, UC_X86_REG_FPSW, &state.status);
    uc_reg_write(engine_, UC_X86_REG_FPTAG, &state.tags);
}

void Processor::push_waiting_numbers() {
    X87 state = x87();
    for (u32 i = g_fp_top > 8 ? g_fp_top - 8 : 0; i < g_fp_top; ++i) {
        state.set_top(state.top() - 1);
        state.tags = static_cast<u16>(state.tags & ~(3 << (2 * state.top())));
        set_x87(state);
        const long double value = g_fp_stack[i & 7];
        uc_reg_write(engine_, UC_X86_REG_ST0, &value);
    }
    g_fp_top = 0;
}

f64 Processor::pop() {
    X87 state = x87();
    const u32 top = state.top();
    if ((state.tags >> (2 * top) & 3) == 3) {
        return 0;
    }
    long double value = 0;
    uc_reg_read(engine_, UC_X86_REG_ST0, &value);
    state.tags = static_cast<u16>(state.tags | 3 << (2 * top));
    state.set_top(top + 1);
    set_x87(state);
    return static_cast<f64>(value);
}

f32 Processor::xmm0() {
    f32 value[4];
    uc_reg_read(engine_, UC_X86_REG_XMM0, value);
    return value[0];
}

void Processor::set_xmm0(f32 value) {
    const f32 all[4] = {value};
    uc_reg_write(engine_, UC_X86_REG_XMM0, all);
}

void Processor::begin_block(uc_engine* engine, u64 block, u32, void* self) {
    Processor& processor = *static_cast<Processor*>(self);
    processor.block_ = processor.next_read_ = processor.next_write_ = static_cast<u32>(block);
    if (turns.is_over() || processor.pause_request_.is_made()) {
        uc_emu_stop(engine);
    }
}

bool Processor::note_bad_access(uc_engine*, uc_mem_type, u64 address, int, s64, void* self) {
    static_cast<Processor*>(self)->bad_address_ = static_cast<u32>(address);
    return false;
}

/// What stopped the code, and where: the library names only the block in which an access failed, and the address
/// behind an interrupt.
ProcessorFault Processor::describe(uc_err error, u32 instruction) const {
    switch (error) {
        case UC_ERR_READ_UNMAPPED:
        case UC_ERR_READ_PROT:
            return {"Invalid memory read", find_access(block_, bad_address_), bad_address_};
        case UC_ERR_WRITE_UNMAPPED:
        case UC_ERR_WRITE_PROT:
            return {"Invalid memory write", find_access(block_, bad_address_), bad_address_};
        case UC_ERR_FETCH_UNMAPPED:
        case UC_ERR_FETCH_PROT:
            return {"Jump to a place without code", 0, bad_address_};
        case UC_ERR_INSN_INVALID:
            return {"Invalid instruction", instruction, 0};
        default:
            break;
    }
    constexpr u8 breakpoint = 0xCC, interrupt = 0xCD, division = 0xF7, byte_division = 0xF6, short_operands = 0x66;
    const u8* const code = host(instruction);
    const u8 operation = code[*code == short_operands];
    if (operation == division || operation == byte_division) {
        return {"Invalid division", instruction, 0};
    }
    if (code[-1] == breakpoint) {
        return {"Breakpoint", instruction - 1, 0};
    }
    return {"Forbidden operation", code[-2] == interrupt ? instruction - 2 : instruction, 0};
}

void Processor::fail(uc_err error, u32 instruction) {
    const ProcessorFault fault = describe(error, instruction);
    if (processor_fault) {
        processor_fault(fault);
    }
    std::fprintf(stderr, "[CPU] %s at 0x%08X (address 0x%08X)\n", fault.reason, fault.instruction, fault.address);
    std::abort();
}

}  // namespace

void run_original(u32 address) {
    if (own_processor && own_processor->version != code_version) {
        own_processor.reset();
    }
    processor().run(address);
}

u32 interrupted_original() {
    return own_processor ? own_processor->interrupted() : 0;
}

void code_loaded() {
    std::memset(host(trap_page), trap_instruction, page_size);
    for (const Binding* binding : bindings()) {
        *host(binding->address) = trap_instruction;
    }
    ++code_version;
}

void end_current_turn() {
    turns.begin();
    turns.end();
}

f64 processor_pop() {
    return own_processor ? own_processor->pop() : 0;
}

f32 processor_xmm0() {
    return processor().xmm0();
}

void processor_set_xmm0(f32 value) {
    processor().set_xmm0(value);
}

u32& general_register(Register source) {
    switch (source) {
        case ECX:
            return g_ecx;
        case EDX:
            return g_edx;
        case EBX:
            return g_ebx;
        case ESI:
            return g_esi;
        case EDI:
            return g_edi;
        case EBP:
            return g_ebp;
        default:
            return g_eax;
    }
}

}  // namespace guest
