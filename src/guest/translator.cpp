// Turns 32-bit instructions into 64-bit ones. Most are copied: with the right prefixes they reach the guest's memory
// by themselves, since GS begins there. crossing.cpp tells what the registers hold.
#include "guest/translator.h"

#include <algorithm>
#include <array>
#include <vector>

#include "guest/dispatch.h"
#include "guest/machine_code.h"
#include "guest/memory.h"
#include "guest/special_instructions.h"
#include "guest/translations.h"
#include "guest/unhooked.h"

namespace guest {

namespace {

// Registers as machine code numbers them.
constexpr u8 esp = 4, ebp = 5, r10 = 10, r11 = 11;

constexpr u8 breakpoint = 0xCC;

/// Some bytes of an instruction.
struct Bytes {
    u8 value[8];
    u32 count = 0;

    Bytes(std::initializer_list<u8> list = {}) {
        for (const u8 byte : list) {
            add(byte);
        }
    }
    void add(u8 byte) { value[count++] = byte; }
    operator std::span<const u8>() const { return {value, count}; }
};

/// A memory operand in the form that works in 64-bit code.
struct Operand {
    u8 mode, base, scaled_index;
    s32 displacement;

    /// `stack_move` is how far the title's stack pointer is from rsp.
    static Operand of(const Instruction& from, s32 stack_move) {
        const auto& raw = from.info.raw;
        const s32 displacement = static_cast<s32>(raw.disp.value);
        if (!raw.modrm.offset || (raw.modrm.mod == 0 && raw.modrm.rm == 5)) {
            return {0, 4, 0x25, displacement};  // nothing but an address
        }
        const u8 scaled_index = static_cast<u8>(raw.sib.scale << 6 | raw.sib.index << 3 | raw.sib.base);
        if (raw.modrm.rm == 4 && raw.sib.base == esp) {
            return {2, 4, scaled_index, displacement + stack_move};
        }
        const bool has_no_base = raw.modrm.rm == 4 && raw.modrm.mod == 0 && raw.sib.base == 5;
        // With a displacement, even if it is 0, the instruction is long enough to be replaced by a jump.
        const u8 mode = raw.modrm.mod == 0 && !has_no_base ? 1 : raw.modrm.mod;
        return {mode, raw.modrm.rm, scaled_index, displacement};
    }
    static Operand at(u8 reg) { return {1, reg, 0, 0}; }

    /// Whether rsp alone leads there, which is faster.
    bool is_on_stack() const {
        constexpr s32 far = 0x1'0000;
        return base == 4 && scaled_index == 0x24 && displacement > -far && displacement < far;
    }
};

bool has_operand(const Instruction& instruction) {
    const auto& raw = instruction.info.raw;
    return raw.modrm.offset ? raw.modrm.mod != 3 : raw.disp.size != 0;
}

bool is_stack_pointer(const ZydisDecodedOperand& operand) {
    return operand.type == ZYDIS_OPERAND_TYPE_REGISTER &&
           ZydisRegisterGetLargestEnclosing(ZYDIS_MACHINE_MODE_LEGACY_32, operand.reg.value) == ZYDIS_REGISTER_ESP;
}

bool is_segment(const ZydisDecodedOperand& operand) {
    return operand.type == ZYDIS_OPERAND_TYPE_REGISTER &&
           ZydisRegisterGetClass(operand.reg.value) == ZYDIS_REGCLASS_SEGMENT;
}

/// What the title finds in a segment register: 8 for the whole memory, 16 for the thread block.
u16 selector_of(const ZydisDecodedOperand& segment) {
    return segment.reg.value == ZYDIS_REGISTER_FS ? 16 : 8;
}

/// Whether a title's processor has an instruction. Those that would reach the host's system are refused by their
/// category.
bool is_of_console(const ZydisDecodedInstruction& info) {
    if (info.meta.isa_ext == ZYDIS_ISA_EXT_X87) {
        return true;  // its sets are not the same in all versions of the decoder
    }
    switch (info.meta.isa_set) {
        case ZYDIS_ISA_SET_I86:
        case ZYDIS_ISA_SET_I186:
        case ZYDIS_ISA_SET_I386:
        case ZYDIS_ISA_SET_I486REAL:
        case ZYDIS_ISA_SET_PENTIUMREAL:
        case ZYDIS_ISA_SET_PPRO:
        case ZYDIS_ISA_SET_CMOV:
        case ZYDIS_ISA_SET_LAHF:
        case ZYDIS_ISA_SET_PAUSE:
        case ZYDIS_ISA_SET_FAT_NOP:
        case ZYDIS_ISA_SET_PREFETCH_NOP:
        case ZYDIS_ISA_SET_PENTIUMMMX:
        case ZYDIS_ISA_SET_FXSAVE:
        case ZYDIS_ISA_SET_SSE:
        case ZYDIS_ISA_SET_SSEMXCSR:
        case ZYDIS_ISA_SET_SSE_PREFETCH:
        case ZYDIS_ISA_SET_SSE2:
        case ZYDIS_ISA_SET_SSE2MMX:
            return true;
        default:
            return false;
    }
}

/// Whether an instruction has a translation.
bool is_known(const Instruction& instruction) {
    const auto& info = instruction.info;
    const bool is_far = info.meta.branch_type == ZYDIS_BRANCH_TYPE_FAR;
    const bool moves_frame = info.mnemonic == ZYDIS_MNEMONIC_ENTER || info.mnemonic == ZYDIS_MNEMONIC_LEAVE;
    const bool is_short = (info.meta.branch_type != ZYDIS_BRANCH_TYPE_NONE || moves_frame) && info.operand_width != 32;
    // Behind FS stands a register that only 64-bit code knows, and such code does not know AH to BH.
    const auto is_upper_byte = [](const ZydisDecodedOperand& operand) {
        return operand.type == ZYDIS_OPERAND_TYPE_REGISTER && operand.reg.value >= ZYDIS_REGISTER_AH &&
               operand.reg.value <= ZYDIS_REGISTER_BH;
    };
    // Those without an operand that can be replaced would read the plain address.
    const bool is_fixed = info.meta.category == ZYDIS_CATEGORY_STRINGOP || info.mnemonic == ZYDIS_MNEMONIC_XLAT ||
                          info.mnemonic == ZYDIS_MNEMONIC_MASKMOVQ || info.mnemonic == ZYDIS_MNEMONIC_MASKMOVDQU;
    const bool is_mixed =
        info.attributes & ZYDIS_ATTRIB_HAS_SEGMENT_FS &&
        (is_fixed || std::any_of(instruction.operands, instruction.operands + info.operand_count, is_upper_byte));
    return is_of_console(info) && info.encoding == ZYDIS_INSTRUCTION_ENCODING_LEGACY && info.address_width == 32 &&
           !is_far && !is_short && !is_mixed && !(info.attributes & ZYDIS_ATTRIB_HAS_SEGMENT_GS);
}

/// Whether a function sets the flags before it could use its caller's.
bool forgets_flags(u32 function) {
    constexpr u32 longest_begin = 64;
    Instruction instruction;
    for (u32 address = function; address < function + longest_begin; address += instruction.info.length) {
        if (!has_original_code(address) || !decode(address, instruction)) {
            return address == function;  // C++, which knows no flags
        }
        switch (instruction.info.mnemonic) {
            case ZYDIS_MNEMONIC_ADD:
            case ZYDIS_MNEMONIC_AND:
            case ZYDIS_MNEMONIC_CMP:
            case ZYDIS_MNEMONIC_OR:
            case ZYDIS_MNEMONIC_SUB:
            case ZYDIS_MNEMONIC_TEST:
            case ZYDIS_MNEMONIC_XOR:
                return true;
            case ZYDIS_MNEMONIC_DEC:
            case ZYDIS_MNEMONIC_INC:
            case ZYDIS_MNEMONIC_LEA:
            case ZYDIS_MNEMONIC_MOV:
            case ZYDIS_MNEMONIC_MOVSX:
            case ZYDIS_MNEMONIC_MOVZX:
            case ZYDIS_MNEMONIC_POP:
            case ZYDIS_MNEMONIC_PUSH:
                break;
            default:
                return false;
        }
    }
    return false;
}

/// Pushes and pops leave rsp where it is, and reach the stack at a distance from it: what a function has just saved
/// comes back at once as long as rsp stands still. One LEA moves it before a call or return, before an instruction that
/// names the stack pointer, and before a jump to code that knows it at another distance. Signals have a stack of their
/// own, so they leave alone what lies below rsp.
class Translator {
  public:
    TranslatedCode translate(u32 address);

  private:
    struct Jump {
        u8* place;  // of its distance
        u32 target;
        s32 stack_move;
    };

    void translate_block(u32 begin, s32 stack_move);
    void connect(const Jump& jump);
    bool translate(const Instruction& from);
    bool translate_special(const Instruction& from);
    void translate_stack(const Instruction& from);
    bool translate_stack_pointer(const Instruction& from);
    void write_fault() { out_->bytes({0x0F, 0x0B}); }  // ud2: the report explains the original instruction

    void copy(const Instruction& from);
    void copy_string_operation(const Instruction& from);
    Operand reach_operand(const Instruction& from);
    void on_operand(Operand operand, Bytes prefixes, Bytes operation, u8 reg);
    void write_operand(Operand operand, u8 reg);
    void load(const Instruction& from, u8 reg);

    void jump(u32 target);
    void lead_to(u32 target);
    void call(u32 function);
    void jump_through_table();
    void set_target(u32 target);

    void on_stack(u8 operation, u8 reg, u32 size, s32 offset);
    void push(u8 reg, u32 size);
    void push_constant(u32 value, u32 size);
    void move_stack(s32 distance);
    void settle_stack(s32 stack_move = 0);
    void settle_stack_without_flags();
    void stack_is_settled(s32 stack_move = 0);
    void stack_pointer_to(u8 reg);
    void read_stack_pointer(u8 reg);
    void renew_stack_pointer() { out_->bytes({0x89, 0xE4, 0x4A, 0x8D, 0x24, 0x24}); }  // mov esp,esp; lea rsp,[rsp+r12]

    std::vector<Jump> jumps_;
    TranslatedCode code_;
    CodeWriter* out_ = nullptr;
    u32 address_ = 0;     // of the instruction that is being translated
    s32 stack_move_ = 0;  // from rsp to the title's stack pointer
};

TranslatedCode Translator::translate(u32 address) {
    translate_block(address, 0);
    for (std::size_t i = 0; i < jumps_.size(); ++i) {
        const Jump jump = jumps_[i];  // what it leads to brings further ones
        if (has_original_code(jump.target) && !known_translation(jump.target).code) {
            translate_block(jump.target, jump.stack_move);
        }
        connect(jump);
    }
    return code_;
}

void Translator::translate_block(u32 begin, s32 stack_move) {
    u32 address = begin;
    stack_move_ = stack_move;
    for (bool goes_on = true; goes_on;) {
        const Translation known = known_translation(address);
        if (!has_original_code(address) || (known.code && known.stack_move == stack_move_)) {
            jump(address);
            break;
        }
        address_ = address;
        out_ = &begin_translation(address, stack_move_);
        Instruction instruction;
        const bool is_sound = decode(address, instruction) && is_known(instruction);
        goes_on = is_sound && translate(instruction);
        if (!is_sound) {
            write_fault();
        }
        address += is_sound ? instruction.info.length : 1;
    }
    code_.ranges.push_back({begin, address});
}

/// Leads a jump to its target: at once, or by a detour that moves rsp or leaves for a C++ function.
void Translator::connect(const Jump& jump) {
    const bool is_original = has_original_code(jump.target);
    Translation target = is_original ? known_translation(jump.target) : Translation{way_out(), 0};
    if (!is_original || target.stack_move != jump.stack_move) {
        address_ = jump.target;
        stack_move_ = jump.stack_move;
        const u8* const detour = continue_translation(address_, stack_move_).at;
        settle_stack(target.stack_move);
        set_target(jump.target);
        out_->bytes({0xE9});
        out_->word(static_cast<u32>(target.code - (out_->at + 4)));
        target.code = detour;
    }
    const s32 length = static_cast<s32>(target.code - (jump.place + 4));
    std::memcpy(jump.place, &length, 4);
}

/// Returns whether the code can go on behind the instruction.
bool Translator::translate(const Instruction& from) {
    const auto& info = from.info;
    const u32 next = from.address + info.length;
    const bool is_direct = info.raw.imm[0].is_relative;
    const u32 target = next + static_cast<u32>(info.raw.imm[0].value.s);
    switch (info.meta.category) {
        case ZYDIS_CATEGORY_CALL:
            if (is_direct) {
                set_target(target);
            } else {
                load(from, r10);
            }
            push_constant(next, 4);
            if (is_direct && forgets_flags(target)) {
                settle_stack_without_flags();
            } else {
                settle_stack();
            }
            if (is_direct) {
                call(target);
            } else {
                jump_through_table();
            }
            return false;  // perhaps it never returns, and what follows is no code
        case ZYDIS_CATEGORY_UNCOND_BR:
            if (is_direct) {
                jump(target);
            } else {
                load(from, r10);
                settle_stack();
                jump_through_table();
            }
            return false;
        case ZYDIS_CATEGORY_RET:
            on_stack(0x8B, r10, 4, 0);
            move_stack(static_cast<s32>(4 + info.raw.imm[0].value.u));
            settle_stack();
            jump_through_table();
            return false;
        case ZYDIS_CATEGORY_COND_BR:
            if (const Translation known = known_translation(target); known.code) {
                settle_stack(known.stack_move);
            }
            if (info.opcode >= 0xE0 && info.opcode <= 0xE3) {        // LOOP and JECXZ reach only near places:
                out_->bytes({0x67, info.opcode, 2, 0xEB, 5, 0xE9});  // to a jump when taken, else over it
            } else {
                out_->bytes({0x0F, static_cast<u8>(0x80 | (info.opcode & 0xF))});
            }
            lead_to(target);
            return true;
        case ZYDIS_CATEGORY_PUSH:
        case ZYDIS_CATEGORY_POP:
            translate_stack(from);
            return true;
        case ZYDIS_CATEGORY_STRINGOP:
            copy_string_operation(from);
            return true;
        case ZYDIS_CATEGORY_INTERRUPT:
            if (info.mnemonic == ZYDIS_MNEMONIC_INTO) {
                out_->bytes({0x71, 2, 0x0F, 0x0B});  // jno over the fault
                return true;
            }
            if (constexpr u8 debugger_message = 0x2D; info.raw.imm[0].value.u == debugger_message) {
                // Nobody listens. The system also passes over a breakpoint behind it.
                jump(next + (*host(next) == breakpoint));
                return false;
            }
            [[fallthrough]];
        case ZYDIS_CATEGORY_IO:
        case ZYDIS_CATEGORY_IOSTRINGOP:
        case ZYDIS_CATEGORY_SEGOP:
        case ZYDIS_CATEGORY_SYSCALL:
        case ZYDIS_CATEGORY_SYSRET:
            write_fault();
            return false;
        default:
            return translate_special(from);
    }
}

/// Instructions that 64-bit code has not, or that must not reach the host's processor.
bool Translator::translate_special(const Instruction& from) {
    const auto& info = from.info;
    const u32 constant = static_cast<u32>(info.raw.imm[0].value.u);
    const bool divides_by_zero = info.mnemonic == ZYDIS_MNEMONIC_AAM && constant == 0;
    if (const auto serve = special_instruction(info.mnemonic); serve && !divides_by_zero) {
        out_->ask(guest_ask_from_original, SpecialRequest{{serve}, constant});
        return true;
    }
    switch (info.mnemonic) {
        case ZYDIS_MNEMONIC_CLI:  // titles run with the rights of the console's kernel
        case ZYDIS_MNEMONIC_STI:
        case ZYDIS_MNEMONIC_HLT:
        case ZYDIS_MNEMONIC_INVD:
        case ZYDIS_MNEMONIC_WBINVD:
            return true;
        case ZYDIS_MNEMONIC_ENTER: {
            settle_stack();
            const s32 level = static_cast<s32>(info.raw.imm[1].value.u & 31);
            on_stack(0x89, ebp, 4, -4);
            out_->bytes({0x4C, 0x8D, 0x5C, 0x24, 0xFC});  // lea r11,[rsp-4]
            for (s32 i = 1; i < level; ++i) {
                on_operand({2, ebp, 0, -4 * i}, {}, {0x8B}, r10);
                on_stack(0x89, r10, 4, -4 - 4 * i);
            }
            if (level) {
                on_stack(0x89, r11, 4, -4 - 4 * level);
            }
            out_->bytes({0x44, 0x89, 0xDD});  // mov ebp,r11d
            move_stack(-4 - 4 * level - static_cast<s32>(info.raw.imm[0].value.u));
            return true;
        }
        case ZYDIS_MNEMONIC_LEAVE:
            stack_pointer_to(ebp);
            on_stack(0x8B, ebp, 4, 0);
            move_stack(4);
            return true;
        case ZYDIS_MNEMONIC_MOV:
            if (is_segment(from.operands[0])) {
                return true;  // all of them begin at address 0, and FS at the thread block
            }
            if (is_segment(from.operands[1])) {
                const u16 selector = selector_of(from.operands[1]);
                if (has_operand(from)) {
                    on_operand(reach_operand(from), {0x66}, {0xC7}, 0);
                    out_->number(selector);
                } else if (info.raw.modrm.rm != esp) {
                    out_->bytes({0xC7, static_cast<u8>(0xC0 | info.raw.modrm.rm)});
                    out_->word(selector);
                }
                return true;
            }
            break;
        default:
            break;
    }
    if (info.meta.category == ZYDIS_CATEGORY_SYSTEM || info.attributes & ZYDIS_ATTRIB_IS_PRIVILEGED ||
        info.mnemonic == ZYDIS_MNEMONIC_SALC || divides_by_zero) {
        write_fault();
        return false;
    }
    if (!translate_stack_pointer(from)) {
        copy(from);
    }
    return true;
}

/// The usual instructions that name the stack pointer do not need it in rsp.
bool Translator::translate_stack_pointer(const Instruction& from) {
    const auto& info = from.info;
    const ZydisDecodedOperand &target = from.operands[0], &source = from.operands[1];
    if (info.operand_width != 32 || info.operand_count < 2 || info.attributes & ZYDIS_ATTRIB_HAS_LOCK) {
        return false;
    }
    if (info.mnemonic == ZYDIS_MNEMONIC_MOV && is_stack_pointer(source) && !has_operand(from)) {
        if (!is_stack_pointer(target)) {
            read_stack_pointer(ZydisRegisterGetId(target.reg.value));
        }
        return true;
    }
    if (!is_stack_pointer(target)) {
        return false;
    }
    if (info.mnemonic == ZYDIS_MNEMONIC_MOV && source.type == ZYDIS_OPERAND_TYPE_REGISTER) {
        stack_pointer_to(ZydisRegisterGetId(source.reg.value));
        return true;
    }
    const bool adds = info.mnemonic == ZYDIS_MNEMONIC_ADD;
    const s32 distance = static_cast<s32>(info.raw.imm[0].value.s);
    const bool is_near = distance >= -longest_stack_move && distance <= longest_stack_move;
    if ((adds || info.mnemonic == ZYDIS_MNEMONIC_SUB) && source.type == ZYDIS_OPERAND_TYPE_IMMEDIATE && is_near) {
        read_stack_pointer(r11);
        out_->bytes({0x41, 0x81, static_cast<u8>(adds ? 0xC3 : 0xEB)});  // add or sub r11d,distance: for the flags
        out_->word(static_cast<u32>(distance));
        move_stack(adds ? distance : -distance);
        return true;
    }
    return false;
}

void Translator::translate_stack(const Instruction& from) {
    constexpr u8 pushed_registers = 8;
    const auto& info = from.info;
    const ZydisDecodedOperand& operand = from.operands[0];
    const u8 size = info.operand_width / 8;
    switch (info.mnemonic) {
        case ZYDIS_MNEMONIC_PUSH:
            if (is_segment(operand)) {
                push_constant(selector_of(operand), size);
            } else if (operand.type == ZYDIS_OPERAND_TYPE_IMMEDIATE) {
                push_constant(static_cast<u32>(info.raw.imm[0].value.s), size);
            } else if (operand.type == ZYDIS_OPERAND_TYPE_REGISTER && !is_stack_pointer(operand)) {
                push(ZydisRegisterGetId(operand.reg.value), size);
            } else {
                load(from, r11);
                push(r11, size);
            }
            return;
        case ZYDIS_MNEMONIC_POP:
            if (operand.type == ZYDIS_OPERAND_TYPE_MEMORY) {
                on_stack(0x8B, r10, size, 0);
                move_stack(size);
                on_operand(reach_operand(from), size == 2 ? Bytes{0x66} : Bytes{}, {0x89}, r10);
            } else if (is_segment(operand)) {
                move_stack(size);
            } else if (const u8 reg = ZydisRegisterGetId(operand.reg.value); reg == esp) {
                settle_stack();
                on_stack(0x8B, reg, size, 0);
                renew_stack_pointer();
            } else {
                on_stack(0x8B, reg, size, 0);
                move_stack(size);
            }
            return;
        case ZYDIS_MNEMONIC_PUSHA:
        case ZYDIS_MNEMONIC_PUSHAD:
            settle_stack();
            for (u8 reg = 0; reg < pushed_registers; ++reg) {
                on_stack(0x89, reg, size, -size * (reg + 1));
            }
            move_stack(-size * pushed_registers);
            return;
        case ZYDIS_MNEMONIC_POPA:
        case ZYDIS_MNEMONIC_POPAD:
            for (u8 reg = 0; reg < pushed_registers; ++reg) {
                if (reg != esp) {
                    on_stack(0x8B, reg, size, size * (pushed_registers - 1 - reg));
                }
            }
            move_stack(size * pushed_registers);
            return;
        case ZYDIS_MNEMONIC_PUSHF:
        case ZYDIS_MNEMONIC_PUSHFD:
            out_->bytes({0x4C, 0x87, 0xC4, 0x9C, 0x41, 0x5B, 0x4C, 0x87, 0xC4});  // on C++'s stack: pushfq; pop r11
            push(r11, size);
            return;
        default: {                                // POPF, POPFD
            constexpr u32 changeable = 0x200CD5;  // the title's own flags, and the one that tells of CPUID
            on_stack(0x8B, r11, size, 0);
            move_stack(size);
            out_->bytes({0x41, 0x81, 0xE3});  // and r11d,changeable
            out_->word(size == 2 ? changeable & 0xFFFF : changeable);
            out_->bytes({0x4C, 0x87, 0xC4, 0x41, 0x53, 0x9D, 0x4C, 0x87, 0xC4});  // on C++'s stack: push r11; popfq
        }
    }
}

/// Most instructions are the same in 64-bit code but for their memory operand.
void Translator::copy(const Instruction& from) {
    const auto& info = from.info;
    const auto& raw = info.raw;
    const u8* const code = host(from.address);
    const std::span operands(from.operands, info.operand_count);
    if (std::ranges::any_of(operands, is_stack_pointer)) {
        settle_stack();
    }

    Bytes prefixes;
    for (u32 i = 0; i < raw.prefix_count; ++i) {
        const u8 prefix = raw.prefixes[i].value;
        const bool is_segment_or_size = prefix != 0x66 && prefix < 0xF0;
        if (raw.prefixes[i].type != ZYDIS_PREFIX_TYPE_IGNORED && !is_segment_or_size) {
            prefixes.add(prefix);
        }
    }
    const u32 constants = raw.imm[0].offset ? raw.imm[0].offset : info.length;
    Bytes operation;
    for (u32 i = raw.prefix_count; i < (raw.modrm.offset ? raw.modrm.offset : constants) && operation.count < 4; ++i) {
        operation.add(code[i]);
    }

    const bool is_short_form = info.opcode_map == ZYDIS_OPCODE_MAP_DEFAULT;
    if (is_short_form && (info.opcode & 0xFC) == 0xA0) {  // MOV between eax and an address
        on_operand(reach_operand(from), prefixes, {std::array<u8, 4>{0x8A, 0x8B, 0x88, 0x89}[info.opcode & 3]}, 0);
    } else if (is_short_form && (info.opcode & 0xF0) == 0x40) {  // INC and DEC, which are prefixes in 64-bit code
        out_->bytes(prefixes);
        out_->bytes({0xFF, static_cast<u8>(0xC0 | (info.opcode & 0xF))});
    } else {
        if (is_short_form && info.opcode == 0x82) {
            operation = {0x80};
        }
        if (has_operand(from)) {
            on_operand(reach_operand(from), prefixes, operation, raw.modrm.reg);
        } else {
            out_->bytes(prefixes);
            if (info.mnemonic == ZYDIS_MNEMONIC_XLAT || info.mnemonic == ZYDIS_MNEMONIC_MASKMOVQ ||
                info.mnemonic == ZYDIS_MNEMONIC_MASKMOVDQU) {
                out_->bytes({0x65, 0x67});
            }
            out_->bytes(operation);
            if (raw.modrm.offset) {
                out_->bytes({code[raw.modrm.offset]});
            }
        }
        out_->bytes({code + constants, info.length - constants});
    }

    if (std::ranges::any_of(operands, [](const ZydisDecodedOperand& operand) {
            return is_stack_pointer(operand) && operand.actions & ZYDIS_OPERAND_ACTION_MASK_WRITE;
        })) {
        renew_stack_pointer();
    }
}

/// ESI and EDI are addresses of the host for the length of the instruction.
void Translator::copy_string_operation(const Instruction& from) {
    const auto& info = from.info;
    const u8 kind = info.opcode & 0xFE;
    const bool has_source = kind != 0xAA && kind != 0xAE, has_target = kind != 0xAC;
    if (has_source) {
        out_->bytes({0x4A, 0x8D, 0x34, 0x26});  // lea rsi,[rsi+r12]
    }
    if (has_target) {
        out_->bytes({0x4A, 0x8D, 0x3C, 0x27});  // lea rdi,[rdi+r12]
    }
    out_->bytes({0x3E, 0x3E, 0x3E, 0x3E});  // without a meaning: they leave room for a jump
    for (u32 i = 0; i < info.raw.prefix_count; ++i) {
        const u8 prefix = info.raw.prefixes[i].value;
        if (prefix == 0x66 || prefix == 0xF2 || prefix == 0xF3) {
            out_->bytes({prefix});
        }
    }
    out_->bytes({info.opcode});
    if (has_source) {
        out_->bytes({0x89, 0xF6});  // mov esi,esi
    }
    if (has_target) {
        out_->bytes({0x89, 0xFF});  // mov edi,edi
    }
}

/// Makes the memory operand of an instruction one that GS leads to.
Operand Translator::reach_operand(const Instruction& from) {
    const Operand operand = Operand::of(from, stack_move_);
    if (!(from.info.attributes & ZYDIS_ATTRIB_HAS_SEGMENT_FS)) {
        return operand;
    }
    out_->bytes({0x44, 0x8D});  // lea r11d,operand
    write_operand(operand, r11);
    out_->bytes({0x47, 0x8D, 0x1C, 0x2B});  // lea r11d,[r11+r13]
    return Operand::at(r11);
}

void Translator::on_operand(Operand operand, Bytes prefixes, Bytes operation, u8 reg) {
    out_->bytes(prefixes);
    if (!operand.is_on_stack()) {
        out_->bytes({0x65, 0x67});
    }
    if (reg >= 8 || operand.base >= 8) {
        out_->bytes({static_cast<u8>(0x40 | (reg >= 8) << 2 | (operand.base >= 8))});
    }
    out_->bytes(operation);
    write_operand(operand, reg);
}

void Translator::write_operand(Operand operand, u8 reg) {
    out_->bytes({static_cast<u8>(operand.mode << 6 | (reg & 7) << 3 | (operand.base & 7))});
    if (operand.base == 4) {
        out_->bytes({operand.scaled_index});
    }
    if (operand.mode == 1) {
        out_->bytes({static_cast<u8>(operand.displacement)});
    } else {
        out_->word(static_cast<u32>(operand.displacement));
    }
}

/// Loads a register from the operand of a push, jump or call.
void Translator::load(const Instruction& from, u8 reg) {
    if (has_operand(from)) {
        on_operand(reach_operand(from), from.info.operand_width == 16 ? Bytes{0x66} : Bytes{}, {0x8B}, reg);
    } else if (is_stack_pointer(from.operands[0])) {
        read_stack_pointer(reg);
    } else {
        const u8 source = ZydisRegisterGetId(from.operands[0].reg.value);
        out_->bytes({0x41, 0x89, static_cast<u8>(0xC0 | source << 3 | (reg & 7))});
    }
}

void Translator::set_target(u32 target) {
    out_->bytes({0x41, 0xBA});  // mov r10d,target
    out_->word(target);
}

void Translator::jump(u32 target) {
    settle_stack(known_translation(target).stack_move);
    out_->bytes({0xE9});
    lead_to(target);
}

/// Writes the distance of a jump, once it is known.
void Translator::lead_to(u32 target) {
    jumps_.push_back({out_->at, target, stack_move_});
    out_->word(0);
}

/// Goes on at a function whose address r10 holds. Processors foresee a jump through the table less well.
void Translator::call(u32 function) {
    // An original that calls itself reaches the C++ function that stands before it.
    const bool is_original = has_original_code(function) && function != unhooked_address;
    out_->bytes({0xE9});
    if (is_original) {
        code_.calls.push_back({function, out_->at});
        out_->word(0);  // until the function is translated, to what follows
        jump_through_table();
    } else {
        out_->word(static_cast<u32>(way_out() - (out_->at + 4)));
    }
}

/// Goes on at the guest address in r10.
void Translator::jump_through_table() {
    // mov r11d,[r14+r10*4]; lea r11,[r11+r15]; jmp r11
    out_->bytes({0x47, 0x8B, 0x1C, 0x96, 0x4F, 0x8D, 0x1C, 0x3B, 0x41, 0xFF, 0xE3});
}

/// A MOV between a register and the stack.
void Translator::on_stack(u8 operation, u8 reg, u32 size, s32 offset) {
    if (size == 2) {
        out_->bytes({0x66});
    }
    if (reg >= 8) {
        out_->bytes({0x44});
    }
    out_->bytes({operation});
    write_operand({2, 4, 0x24, stack_move_ + offset}, reg);
}

void Translator::push(u8 reg, u32 size) {
    on_stack(0x89, reg, size, -static_cast<s32>(size));
    move_stack(-static_cast<s32>(size));
}

void Translator::push_constant(u32 value, u32 size) {
    on_stack(0xC7, 0, size, -static_cast<s32>(size));
    if (size == 2) {
        out_->number(static_cast<u16>(value));
    } else {
        out_->word(value);
    }
    move_stack(-static_cast<s32>(size));
}

void Translator::move_stack(s32 distance) {
    stack_move_ += distance;
    if (stack_move_ < -longest_stack_move || stack_move_ > longest_stack_move) {
        settle_stack();
    }
}

/// Brings rsp to the title's stack pointer, or to where that is `stack_move` bytes away.
void Translator::settle_stack(s32 stack_move) {
    if (stack_move_ != stack_move) {
        out_->bytes({0x48, 0x8D});  // lea rsp,[rsp+distance]
        write_operand({2, 4, 0x24, stack_move_ - stack_move}, esp);
        stack_is_settled(stack_move);
    }
}

/// Over an ADD, unlike a LEA, processors remember what lies on the stack: the function gets its arguments at once.
void Translator::settle_stack_without_flags() {
    out_->bytes({0x48, 0x81, 0xC4});  // add rsp,stack_move_
    out_->word(static_cast<u32>(stack_move_));
    stack_is_settled();
}

void Translator::stack_is_settled(s32 stack_move) {
    stack_move_ = stack_move;
    continue_translation(address_, stack_move);
}

void Translator::stack_pointer_to(u8 reg) {
    out_->bytes({0x4A, 0x8D, 0x64, static_cast<u8>(0x20 | reg), 0});  // lea rsp,[reg+r12]
    stack_is_settled();
}

void Translator::read_stack_pointer(u8 reg) {
    if (reg >= 8) {
        out_->bytes({0x44});
    }
    out_->bytes({0x8D});  // lea reg,[rsp+stack_move_]
    write_operand({2, 4, 0x24, stack_move_}, reg);
}

}  // namespace

TranslatedCode translate(u32 address) {
    return Translator().translate(address);
}

}  // namespace guest
