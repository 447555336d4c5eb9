// Connects devices, and carries out the host's instructions that reach for them.
#include "guest/devices.h"

#include <sys/mman.h>
#include <ucontext.h>
#include <unicorn/unicorn.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <mutex>

#include "guest/divided_access.h"
#include "guest/memory.h"

namespace guest {

namespace {

std::list<Device> connected;  // processors keep their addresses

// One instruction at a time runs here, with the registers of the code that stopped at it.
class HostInstruction {
  public:
    bool run(mcontext_t& context, u32 address);

  private:
    void start();
    static u64 read_device(uc_engine*, u64 offset, unsigned size, void* device);
    static void write_device(uc_engine*, u64 offset, unsigned size, u64 value, void* device);
    static bool map_page(uc_engine* engine, uc_mem_type, u64 address, int, s64, void*);

    uc_engine* engine_ = nullptr;
    std::size_t device_count_ = 0;
    const void* instruction_ = nullptr;
    u32 address_ = 0;  // that it reached for
    DividedAccess divided_access_;
} host_instruction;

struct RegisterPair {
    int processor;
    int context;
};
constexpr RegisterPair registers[] = {
    {UC_X86_REG_RAX, REG_RAX}, {UC_X86_REG_RCX, REG_RCX},    {UC_X86_REG_RDX, REG_RDX}, {UC_X86_REG_RBX, REG_RBX},
    {UC_X86_REG_RSP, REG_RSP}, {UC_X86_REG_RBP, REG_RBP},    {UC_X86_REG_RSI, REG_RSI}, {UC_X86_REG_RDI, REG_RDI},
    {UC_X86_REG_R8, REG_R8},   {UC_X86_REG_R9, REG_R9},      {UC_X86_REG_R10, REG_R10}, {UC_X86_REG_R11, REG_R11},
    {UC_X86_REG_R12, REG_R12}, {UC_X86_REG_R13, REG_R13},    {UC_X86_REG_R14, REG_R14}, {UC_X86_REG_R15, REG_R15},
    {UC_X86_REG_RIP, REG_RIP}, {UC_X86_REG_EFLAGS, REG_EFL},
};
constexpr int vector_register_count = 16;

u64 HostInstruction::read_device(uc_engine*, u64 offset, unsigned size, void* device) {
    HostInstruction& self = host_instruction;
    return self.divided_access_.read(
        *static_cast<const Device*>(device), static_cast<u32>(offset), size,
        [&](MemoryAccess part) { return find_whole_access(self.instruction_, self.address_, part, false); });
}

void HostInstruction::write_device(uc_engine*, u64 offset, unsigned size, u64 value, void* device) {
    HostInstruction& self = host_instruction;
    self.divided_access_.write(
        *static_cast<const Device*>(device), static_cast<u32>(offset), value, size,
        [&](MemoryAccess part) { return find_whole_access(self.instruction_, self.address_, part, true); });
}

void HostInstruction::start() {
    if (engine_) {
        uc_close(engine_);
    }
    if (uc_open(UC_ARCH_X86, UC_MODE_64, &engine_) != UC_ERR_OK) {
        std::abort();
    }
    device_count_ = connected.size();
    uc_hook hook;
    uc_hook_add(engine_, &hook, UC_HOOK_MEM_UNMAPPED, reinterpret_cast<void*>(map_page), nullptr, 1, 0);
    for (Device& device : connected) {
        uc_mmio_map(engine_, base + device.address, device.size, read_device, &device, write_device, &device);
    }
}

/// Shows the instruction whatever else it touches: its own bytes, and the memory of the host.
bool HostInstruction::map_page(uc_engine* engine, uc_mem_type, u64 address, int, s64, void*) {
    const u64 page = address & ~u64{page_size - 1};
    return uc_mem_map_ptr(engine, page, page_size, UC_PROT_ALL, reinterpret_cast<void*>(page)) == UC_ERR_OK;
}

bool HostInstruction::run(mcontext_t& context, u32 address) {
    instruction_ = reinterpret_cast<const void*>(context.gregs[REG_RIP]);
    address_ = address;
    if (device_count_ != connected.size()) {
        start();
    }
    for (const RegisterPair& pair : registers) {
        uc_reg_write(engine_, pair.processor, &context.gregs[pair.context]);
    }
    for (int i = 0; i < vector_register_count; ++i) {
        uc_reg_write(engine_, UC_X86_REG_XMM0 + i, &context.fpregs->_xmm[i]);
    }
    if (uc_emu_start(engine_, static_cast<u64>(context.gregs[REG_RIP]), 0, 0, 1) != UC_ERR_OK) {
        return false;
    }
    for (const RegisterPair& pair : registers) {
        uc_reg_read(engine_, pair.processor, &context.gregs[pair.context]);
    }
    for (int i = 0; i < vector_register_count; ++i) {
        uc_reg_read(engine_, UC_X86_REG_XMM0 + i, &context.fpregs->_xmm[i]);
    }
    return true;
}

}  // namespace

void connect_device(const Device& device) {
    if (mprotect(host(device.address), device.size, PROT_NONE) != 0) {
        std::fprintf(stderr, "[BOOT] cannot connect %s at 0x%08X\n", device.name, device.address);
        std::exit(1);
    }
    const auto place =
        std::ranges::find_if(connected, [&](const Device& other) { return other.address > device.address; });
    connected.insert(place, device);
}

const std::list<Device>& devices() {
    return connected;
}

u64 device_read(const Device& device, u32 offset, u32 width) {
    const u64 low = device.read(offset, std::min(width, 4u));
    return width > 4 ? low | u64{device.read(offset + 4, width - 4)} << 32 : low;
}

void device_write(const Device& device, u32 offset, u64 value, u32 width) {
    const u32 used_bits = width < 4 ? (1u << 8 * width) - 1 : ~0u;
    device.write(offset, static_cast<u32>(value) & used_bits, std::min(width, 4u));
    if (width > 4) {
        device.write(offset + 4, static_cast<u32>(value >> 32), width - 4);
    }
}

bool serve_device_fault(const void* address, void* context) {
    const auto is_at_address = [&](const Device& device) { return address_of(address) - device.address < device.size; };
    const auto device = std::ranges::find_if(connected, is_at_address);
    if (!is_guest(address) || device == connected.end()) {
        return false;
    }
    static std::mutex mutex;
    const std::scoped_lock lock(mutex);
    mcontext_t& registers_now = static_cast<ucontext_t*>(context)->uc_mcontext;
    if (host_instruction.run(registers_now, address_of(address))) {
        return true;
    }
    const u8* const code = reinterpret_cast<const u8*>(registers_now.gregs[REG_RIP]);
    std::fprintf(stderr, "[%s] MMIO decode fail at RIP=%p offset=0x%X: %02X %02X %02X %02X %02X %02X\n", device->name,
                 static_cast<const void*>(code), address_of(address) - device->address, code[0], code[1], code[2],
                 code[3], code[4], code[5]);
    return false;
}

}  // namespace guest
