// Connects devices, and carries out the host's instructions that reach for them.
#include "guest/devices.h"

#include <sys/mman.h>
#include <ucontext.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <mutex>
#include <unordered_map>

#include <Zydis/Zydis.h>

#include "guest/memory.h"
#include "guest/processor.h"
#include "guest/translations.h"
#include "guest/turns.h"

namespace guest {

namespace {

// Lets ordinary load and store instructions, translated or compiled from C++, work on emulated
// device registers. connect_device bars access to a device's range, so an instruction that touches
// it faults, and serve_device_fault decodes that instruction and sends the thread on to a
// replacement. The replacement does the same work on guest_operand, with requests before or after
// it that call the device through read and write. Translated code is patched to jump there from
// then on, while C++ code faults each time and finds its replacement in a table. This list, sorted
// by address, is what each lookup goes through.
std::list<Device> connected;

const Device* device_at(const void* address) {
    // The unsigned difference wraps for an address below the device, so one comparison checks both
    // ends. The lookup may match a host address by chance, which is why is_guest has the last
    // word.
    const auto is_there = [&](const Device& device) { return address_of(address) - device.address < device.size; };
    const auto found = std::ranges::find_if(connected, is_there);
    return is_guest(address) && found != connected.end() ? &*found : nullptr;
}

/// An instruction that has once reached for a device may later reach for memory.
void read(const void* address, u8* value, u32 size) {
    const Device* const device = device_at(address);
    if (!device) {
        std::memcpy(value, address, size);
        return;
    }
    const TurnBreak others_go_on;
    // A device is asked for at most 8 bytes at once, and device_read halves that again: 16 bytes
    // become four reads at offsets 0, 4, 8 and 12.
    for (u32 done = 0; done < size; done += 8) {
        const u64 part = device_read(*device, address_of(address) - device->address + done, std::min(size - done, 8u));
        std::memcpy(value + done, &part, std::min(size - done, 8u));
    }
}

void write(void* address, const u8* value, u32 size) {
    const Device* const device = device_at(address);
    if (!device) {
        std::memcpy(address, value, size);
        return;
    }
    const TurnBreak others_go_on;
    for (u32 done = 0; done < size; done += 8) {
        // Cleared first, as a short value fills only the low bytes.
        u64 part = 0;
        std::memcpy(&part, value + done, std::min(size - done, 8u));
        device_write(*device, address_of(address) - device->address + done, part, std::min(size - done, 8u));
    }
}

/// An instruction of the host, which is replaced by one that works on `guest_operand`.
struct HostInstruction {
    const u8* code;
    u32 original;    // guest address of what it was translated from, or 0
    s32 stack_move;  // see translations.h
    ZydisDecodedInstruction info;
    ZydisDecodedOperand operands[ZYDIS_MAX_OPERAND_COUNT];
};

// The constant parts of a memory operand, decoded once and stored within the generated code. The
// address itself is worked out at each run, since the registers differ each time.
struct AccessRequest : Request {
    u32 original;
    s32 stack_move;
    u32 size;
    u8 base, index, scale;  // numbers of registers, or `none`
    bool is_32_bit;         // an address of the guest
    s64 displacement;

    static constexpr u8 none = 0xFF, stack_pointer = 4;

    void* address(const WaitingRegisters& registers) const {
        u64 sum = static_cast<u64>(displacement);
        sum += base == none ? 0 : registers.value[base];
        sum += index == none ? 0 : registers.value[index] * scale;
        // A guest address wraps at 32 bits: 0xFFFFFFF0 + 0x20 is 0x10. An address of the host
        // keeps all 64.
        return is_32_bit ? host(static_cast<u32>(sum)) : reinterpret_cast<void*>(sum);
    }
    void note(const WaitingRegisters& registers) const {
        if (original) {
            GeneralRegisters general;
            std::copy_n(registers.value, general.size(), general.begin());
            // Only the noted copy is moved. The waiting registers go back to the processor and
            // must stay as they are.
            general[stack_pointer] += stack_move;
            note_registers(original, general);
        }
    }
};

constinit thread_local void* read_address = nullptr;  // where an instruction also writes

void serve_read(const Request& request, WaitingRegisters& registers) {
    const auto& access = static_cast<const AccessRequest&>(request);
    access.note(registers);
    read_address = access.address(registers);
    read(read_address, guest_operand, access.size);
}

void serve_write(const Request& request, WaitingRegisters& registers) {
    const auto& access = static_cast<const AccessRequest&>(request);
    access.note(registers);
    write(access.address(registers), guest_operand, access.size);
}

// Uses the address kept by serve_read, because the instruction in between may have changed the
// register it came from, as an XCHG of a register with the memory it points to does.
void serve_write_back(const Request& request, WaitingRegisters& registers) {
    const auto& access = static_cast<const AccessRequest&>(request);
    access.note(registers);
    write(read_address, guest_operand, access.size);
}

/// MOVS, STOS and LODS.
struct StringRequest : Request {
    u32 original;
    u32 size;
    bool is_repeated, has_source, has_target;
};

void serve_string(const Request& request, WaitingRegisters& registers) {
    constexpr u32 rax = 0, rcx = 1, rsi = 6, rdi = 7;
    constexpr u64 goes_down = 0x400;
    const auto& string = static_cast<const StringRequest&>(request);
    // With the direction flag set, the step is a wrapped negative number, so that adding it moves
    // the pointers down.
    const u64 step = registers.flags & goes_down ? -u64{string.size} : string.size;
    u64 once = 1;
    // A repeated instruction counts down the saved rcx itself, which ends at 0 as the processor
    // would leave it; if it starts at 0, nothing is moved. For STOS of 4 bytes with rcx 3, rdi
    // ends 12 higher. Without repetition rcx is not touched.
    for (u64& count = string.is_repeated ? registers.value[rcx] : once; count > 0; --count) {
        u8* const accumulator = reinterpret_cast<u8*>(&registers.value[rax]);
        // MOVS must leave rax alone, so its value passes through guest_operand. The other two work
        // on the low bytes of the saved rax.
        u8* const value = string.has_source && string.has_target ? guest_operand : accumulator;
        if (string.has_source) {
            read(reinterpret_cast<void*>(registers.value[rsi]), value, string.size);
            registers.value[rsi] += step;
        }
        if (string.has_target) {
            write(reinterpret_cast<void*>(registers.value[rdi]), value, string.size);
            registers.value[rdi] += step;
        }
    }
}

/// The MOV between eax and an address has no other operand.
bool is_plain_move(const ZydisDecodedInstruction& info) {
    return info.mnemonic == ZYDIS_MNEMONIC_MOV && (info.opcode & 0xFC) == 0xA0;
}
constexpr u8 same_with_operand[] = {0x8A, 0x8B, 0x88, 0x89};

/// Writes the instruction with `guest_operand` in the place of its own memory operand.
void write_on_operand(CodeWriter& out, const HostInstruction& instruction) {
    const auto& raw = instruction.info.raw;
    u8 extension = 0;
    for (u32 i = 0; i < raw.prefix_count; ++i) {
        const u8 prefix = raw.prefixes[i].value;
        if (prefix == 0x66 || prefix >= 0xF0) {
            out.bytes({prefix});
        } else if (prefix >> 4 == 4) {
            // The two low bits extend the index and base registers, which the new operand does not
            // have. The others, for operand width and the register field, stay.
            extension = prefix & ~3;  // concerns the registers of the address, too
        }
    }
    // The FS prefix has to come before the extension, which counts only directly in front of the
    // opcode.
    out.bytes({0x64});
    if (extension) {
        out.bytes({extension});
    }
    if (raw.modrm.offset) {
        out.bytes({instruction.code + raw.prefix_count, static_cast<std::size_t>(raw.modrm.offset - raw.prefix_count)});
    } else {
        out.bytes({same_with_operand[instruction.info.opcode & 3]});
    }
    out.bytes({static_cast<u8>(raw.modrm.reg << 3 | 4), 0x25});
    out.word(guest_operand_place);
    const u32 constants = raw.imm[0].offset ? raw.imm[0].offset : instruction.info.length;
    out.bytes({instruction.code + constants, instruction.info.length - constants});
}

u8 number_of(ZydisRegister name) {
    return name == ZYDIS_REGISTER_NONE || name == ZYDIS_REGISTER_RIP ? AccessRequest::none
                                                                     : static_cast<u8>(ZydisRegisterGetId(name));
}

/// Writes code that does what an instruction does, and asks for the device's part of it. False when there is no way.
bool write_replacement(CodeWriter& out, const HostInstruction& instruction) {
    const auto& info = instruction.info;
    // Original code has rsp on the guest's stack and must change to that of C++ first; C++ code
    // stays on its own.
    const auto ask = instruction.original ? guest_ask_from_original : guest_ask_from_cpp;
    const u8* const next = instruction.code + info.length;
    if (info.meta.category == ZYDIS_CATEGORY_STRINGOP) {
        // Drops the lowest bit, which tells bytes from wider units. Comparing and scanning
        // instructions are refused.
        const u8 kind = info.opcode & 0xFE;
        const bool is_copy = kind == 0xA4, is_store = kind == 0xAA, is_load = kind == 0xAC;
        if (!is_copy && !is_store && !is_load) {
            return false;
        }
        const bool is_repeated = info.attributes & (ZYDIS_ATTRIB_HAS_REP | ZYDIS_ATTRIB_HAS_REPNE);
        out.ask(ask, StringRequest{{serve_string},
                                   instruction.original,
                                   instruction.operands[0].size / 8u,
                                   is_repeated,
                                   is_copy || is_load,
                                   is_copy || is_store});
        out.jump_far(next);
        return true;
    }
    const auto memory = std::ranges::find(instruction.operands, ZYDIS_OPERAND_TYPE_MEMORY, &ZydisDecodedOperand::type);
    // Both refusals come before anything is written, so a caller's writer has not moved when this
    // returns false. The operand must also fit into the 16 bytes of guest_operand.
    const bool can_be_replaced = info.encoding == ZYDIS_INSTRUCTION_ENCODING_LEGACY &&
                                 (info.raw.modrm.offset || is_plain_move(info)) &&
                                 memory != std::end(instruction.operands) && memory->size <= 8 * sizeof(guest_operand);
    if (!can_be_replaced) {
        return false;
    }
    const bool is_relative = memory->mem.base == ZYDIS_REGISTER_RIP;
    AccessRequest access{{serve_read},
                         instruction.original,
                         instruction.stack_move,
                         memory->size / 8u,
                         number_of(memory->mem.base),
                         number_of(memory->mem.index),
                         memory->mem.scale,
                         info.address_width == 32,
                         memory->mem.disp.value + (is_relative ? reinterpret_cast<s64>(next) : 0)};
    // A plain store asks for no read. An OR on memory takes all three steps: read, the instruction
    // on guest_operand, write back.
    const bool reads = memory->actions & ZYDIS_OPERAND_ACTION_MASK_READ;
    if (reads) {
        out.ask(ask, access);
    }
    write_on_operand(out, instruction);
    if (memory->actions & ZYDIS_OPERAND_ACTION_MASK_WRITE) {
        // The first request was copied into the code by ask, so this changes only the second.
        access.serve = reads ? serve_write_back : serve_write;
        out.ask(ask, access);
    }
    out.jump_far(next);
    return true;
}

/// Code of C++ cannot be changed, so its replacements are looked up at each fault.
const u8* replacement_in_cpp(const HostInstruction& instruction) {
    constexpr std::size_t room = 1 << 20, longest = 512;
    static std::mutex mutex;
    static std::unordered_map<const u8*, const u8*> known;
    static CodeWriter out{
        static_cast<u8*>(mmap(nullptr, room, PROT_READ | PROT_WRITE | PROT_EXEC, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0))};
    // Leaves 512 bytes behind the last permitted start, as room for a whole replacement. Once this
    // is reached, new instructions get null.
    static const u8* const end = out.at + room - longest;

    const std::scoped_lock lock(mutex);
    const u8*& place = known[instruction.code];
    if (!place && out.at < end) {
        u8* const begin = out.at;
        place = write_replacement(out, instruction) ? begin : nullptr;
    }
    return place;
}

/// Puts a jump to its replacement in the place of a translated instruction.
const u8* replace_translated(const HostInstruction& instruction) {
    constexpr u32 jump_length = 5;
    CodeWriter& out = continue_translation(instruction.original, instruction.stack_move);
    const u8* const place = out.at;
    // The jump takes 5 bytes and would run into the next instruction if this one were shorter.
    if (instruction.info.length < jump_length || !write_replacement(out, instruction)) {
        return nullptr;
    }
    // Patched last, since write_replacement still copies bytes from the old instruction, and a
    // refusal must leave it whole.
    CodeWriter jump{const_cast<u8*>(instruction.code)};
    jump.bytes({0xE9});
    // The distance counts from the end of the jump: from 0x1000 to 0x5000 it is 0x3FFB.
    jump.word(static_cast<u32>(place - (instruction.code + jump_length)));
    return place;
}

}  // namespace

void connect_device(const Device& device) {
    // mprotect works on whole pages and fails unless the address begins one.
    if (mprotect(host(device.address), device.size, PROT_NONE) != 0) {
        std::fprintf(stderr, "[BOOT] cannot connect %s at 0x%08X\n", device.name, device.address);
        std::exit(1);
    }
    // Goes before the first device with a higher address. At equal addresses the earlier one stays
    // in front and is found first.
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
    // A width of 4 needs its own case, as a shift by 32 bits is undefined; 2 gives 0xFFFF.
    const u32 used_bits = width < 4 ? (1u << 8 * width) - 1 : ~0u;
    device.write(offset, static_cast<u32>(value) & used_bits, std::min(width, 4u));
    if (width > 4) {
        device.write(offset + 4, static_cast<u32>(value >> 32), width - 4);
    }
}

bool serve_device_fault(const void* address, void* context) {
    const Device* const device = device_at(address);
    if (!device) {
        return false;
    }
    // A reference into the saved context: what is stored here is where the thread goes on after
    // the signal handler. The access itself is carried out there, not in this function.
    greg_t& next = static_cast<ucontext_t*>(context)->uc_mcontext.gregs[REG_RIP];
    HostInstruction instruction{reinterpret_cast<const u8*>(next), 0, 0, {}, {}};
    instruction.original = original_instruction(instruction.code);
    instruction.stack_move = stack_move_at(instruction.code);
    ZydisDecoder decoder;
    ZydisDecoderInit(&decoder, ZYDIS_MACHINE_MODE_LONG_64, ZYDIS_STACK_WIDTH_64);
    const u8* replacement = nullptr;
    if (ZYAN_SUCCESS(ZydisDecoderDecodeFull(&decoder, instruction.code, ZYDIS_MAX_INSTRUCTION_LENGTH, &instruction.info,
                                            instruction.operands))) {
        replacement = instruction.original ? replace_translated(instruction) : replacement_in_cpp(instruction);
    }
    if (replacement) {
        next = reinterpret_cast<greg_t>(replacement);
        return true;
    }
    const u8* const code = instruction.code;
    std::fprintf(stderr, "[%s] MMIO decode fail at RIP=%p offset=0x%X: %02X %02X %02X %02X %02X %02X\n", device->name,
                 static_cast<const void*>(code), address_of(address) - device->address, code[0], code[1], code[2],
                 code[3], code[4], code[5]);
    return false;
}

}  // namespace guest
