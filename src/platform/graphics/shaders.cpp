// Turns HLSL text into SPIR-V, and finds out which registers and semantics a shader uses.
#define ENABLE_HLSL  // which the library has, and some versions of its headers ask for
#include <glslang/Public/ResourceLimits.h>
#include <glslang/Public/ShaderLang.h>
#include <glslang/SPIRV/GlslangToSpv.h>

#include <algorithm>
#include <cstring>

#include "platform/graphics/vulkan.h"

namespace graphics {

namespace {

// Bindings in the shader: textures and samplers in the first set, constants in the second, vertex stage first.
constexpr u32 texture_set = 0, constant_set = 1;

std::string give_places(Stage stage, std::vector<u32>& spirv);
bool reflect(std::span<const u32> spirv, Shader& shader);

}  // namespace

// Runs parsing, linking, mapping and SPIR-V generation in turn, then give_places. The first stage
// to go wrong fills errors and the later ones are skipped, so fail is called once and an empty
// vector comes back. shader_create turns that empty vector into null without reporting again.
std::vector<u32> shader_compile(Stage stage, std::string_view hlsl, const char* entry) {
    // Runs on the first call and keeps its result, so a failed start is reported again by each
    // later call.
    static const bool initialised = glslang::InitializeProcess();
    EShLanguage language = stage == Stage::vertex ? EShLangVertex : EShLangFragment;
    constexpr auto messages =
        EShMessages(EShMsgReadHlsl | EShMsgSpvRules | EShMsgVulkanRules | EShMsgHlslOffsets | EShMsgHlslLegalization);
    glslang::TShader shader(language);
    const char* text = hlsl.data();
    int length = int(hlsl.size());
    // The length goes along because a string_view need not end in a zero.
    shader.setStringsWithLengths(&text, &length, 1);
    // The function called entry in the HLSL becomes "main" in the SPIR-V, whatever its name in the
    // text was.
    shader.setEntryPoint("main");
    shader.setSourceEntryPoint(entry);
    shader.setEnvInput(glslang::EShSourceHlsl, language, glslang::EShClientVulkan, 100);
    shader.setEnvClient(glslang::EShClientVulkan, glslang::EShTargetVulkan_1_2);
    shader.setEnvTarget(glslang::EShTargetSpv, glslang::EShTargetSpv_1_5);
    shader.setEnvTargetHlslFunctionality1();  // the code names semantics
    shader.setAutoMapLocations(true);         // without this, mapIO does not even look for the entry point
    glslang::TProgram program;
    program.addShader(&shader);
    std::string errors;
    if (!initialised) {
        errors = "the shader compiler does not start";
    } else if (!shader.parse(GetDefaultResources(), 100, false, messages)) {
        errors = shader.getInfoLog();
    } else if (!program.link(messages) || !program.mapIO()) {
        errors = program.getInfoLog();
    }
    std::vector<u32> spirv;
    if (errors.empty()) {
        // The optimiser also turns functions that take textures into what Vulkan allows.
        glslang::SpvOptions options;
        options.disableOptimizer = false;
        glslang::GlslangToSpv(*program.getIntermediate(language), spirv, &options);
        // The compiler has numbered locations in its own way by now. This rewrites the words in
        // place and may still find a register or semantic that has no place.
        errors = give_places(stage, spirv);
    }
    if (!errors.empty()) {
        fail(Failure::shader, std::move(errors));
        return {};
    }
    return spirv;
}

// Empty code gives null with no report of its own, since shader_compile returns it only after
// calling fail. Code from elsewhere must pass reflect before the driver sees it.
Owned<Shader> shader_create(Device& device, Stage stage, std::span<const u32> spirv) {
    if (spirv.empty()) {
        return nullptr;
    }
    // Owned from the start, so a failure below hands the half-made shader to Release. Destroying a
    // null module does nothing in Vulkan.
    Owned<Shader> shader(new Shader{&device, stage, {}});
    if (!reflect(spirv, *shader)) {
        fail(Failure::invalid, "damaged shader code");
        return nullptr;
    }
    VkShaderModuleCreateInfo create{VK_STRUCTURE_TYPE_SHADER_MODULE_CREATE_INFO};
    // Vulkan wants the size in bytes here, though the code is passed as words.
    create.codeSize = spirv.size_bytes();
    create.pCode = spirv.data();
    if (!check(vkCreateShaderModule(device.handle, &create, nullptr, &shader->module), "making a shader")) {
        return nullptr;
    }
    return shader;
}

// The Shader is deleted inside the callback, not before, because the callback still reads its
// device and module.
void Release::operator()(Shader* shader) const {
    release_later(*shader->device, [shader] {
        vkDestroyShaderModule(shader->device->handle, shader->module, nullptr);
        delete shader;
    });
}

namespace {

// ---- What the code says of its variables ----

enum SpirvWord : u32 {
    // A module in the other byte order does not match this number and is refused.
    spirv_magic = 0x07230203,
    spirv_header_words = 5,
    op_name = 5,
    op_extension = 10,
    op_type_image = 25,
    op_type_sampler = 26,
    op_type_pointer = 32,
    op_function_end = 56,
    op_variable = 59,
    op_decorate = 71,
    op_decorate_string = 5632,
    op_member_decorate_string = 5633,
    decoration_location = 30,
    decoration_binding = 33,
    decoration_set = 34,
    decoration_semantic = 5635,
    storage_texture = 0,  // and samplers
    storage_input = 1,
    storage_constants = 2,
    storage_output = 3,
    dimension_volume = 2,
    dimension_cube = 3,
};

// What the instructions say of one id, gathered in a table indexed by id. A value of ~0u means
// that nothing was said. The two texts point into the SPIR-V words, so they are valid only as long
// as those words stay where they are.
struct SpirvId {
    std::string_view name, semantic;
    // A pointee left at 0 is still a usable index: the table has an entry 0 as soon as it has any
    // id.
    u32 pointee = 0, dimension = 0;
    bool is_sampler = false;
    u32 storage = ~0u, type = 0;  // of variables
    u32 location = ~0u, binding = ~0u, set = ~0u;
};

/// Where the number of a decoration belongs; null for others.
u32* place_of(SpirvId& id, u32 decoration) {
    return decoration == decoration_location  ? &id.location
           : decoration == decoration_binding ? &id.binding
           : decoration == decoration_set     ? &id.set
                                              : nullptr;
}

// SPIR-V packs text four bytes to a word and ends it with a zero. strnlen stops at the end of the
// words if that zero is absent. The result points into the words and copies nothing.
std::string_view read_text(std::span<const u32> words) {
    const char* text = reinterpret_cast<const char*>(words.data());
    return {text, strnlen(text, words.size_bytes())};
}

/// Empty when this is no SPIR-V, or was cut off.
std::vector<SpirvId> read_ids(std::span<const u32> spirv) {
    constexpr u32 most_ids = 1 << 22;  // the limit of the language
    // Word 3 of the header is the bound, which every id must stay below. It sizes the table, so a
    // damaged value has to be caught before memory is taken for it.
    if (spirv.size() < spirv_header_words || spirv[0] != spirv_magic || spirv[3] > most_ids) {
        return {};
    }
    std::vector<SpirvId> ids(spirv[3]);
    u32 op = 0;
    for (size_t i = spirv_header_words; i < spirv.size();) {
        // The first word of an instruction holds its opcode in the low half and its length in
        // words, itself included, in the high half. 0x00040047 is opcode 71, op_decorate, with
        // three operands after it.
        op = spirv[i] & 0xFFFF;
        const u32 words = spirv[i] >> 16;
        // A length of zero would keep the loop in place for ever, and one past the end would read
        // beyond the words.
        if (words == 0 || words > spirv.size() - i) {
            return {};
        }
        const std::span<const u32> operands = spirv.subspan(i + 1, words - 1);
        i += words;
        constexpr u32 known[] = {op_name,     op_type_image, op_type_sampler,   op_type_pointer,
                                 op_variable, op_decorate,   op_decorate_string};
        if (std::ranges::find(known, op) == std::end(known)) {
            continue;
        }
        // The id described is the first operand, except for a variable, whose first operand is its
        // type and whose second is the id. The comparison serves as index 0 or 1.
        if (operands.size() <= (op == op_variable) || operands[op == op_variable] >= ids.size()) {
            return {};
        }
        SpirvId& id = ids[operands[op == op_variable]];
        // The third operand happens to be the wanted one in several instructions: the dimension of
        // an image, the target of a pointer, the storage of a variable and the number of a
        // decoration.
        const u32 last = operands.size() > 2 ? operands[2] : 0;
        if (op == op_name) {
            id.name = read_text(operands.subspan(1));
        }
        if (op == op_type_sampler) {
            id.is_sampler = true;
        }
        if (op == op_type_image) {
            id.dimension = last;
        }
        // A target outside the table is ignored and pointee stays 0, so later lookups through it
        // stay in bounds.
        if (op == op_type_pointer && last < ids.size()) {
            id.pointee = last;
        }
        if (op == op_variable && operands[0] < ids.size()) {
            id.type = operands[0];
            id.storage = last;
        }
        if (op == op_decorate_string && operands.size() > 2 && operands[1] == decoration_semantic) {
            id.semantic = read_text(operands.subspan(2));
        }
        if (op == op_decorate && operands.size() > 2) {
            if (u32* const place = place_of(id, operands[1])) {
                *place = last;
            }
        }
    }
    // A whole module ends with the end of its last function. Any other last opcode means it was
    // cut off, even if the cut fell neatly between two instructions.
    return op == op_function_end ? ids : std::vector<SpirvId>();
}

// ---- Places of registers and semantics ----

/// The Semantic of a name such as "TEXCOORD3", or -1.
int semantic_find(std::string_view name) {
    // A row covers count consecutive values of Semantic beginning at first, so those values must
    // stay next to each other in the enum.
    struct Name {
        std::string_view text;
        Semantic first;
        u32 count;
    };
    constexpr Name names[] = {
        {"TEXCOORD", Semantic::texcoord, 16},
        {"POSITION", Semantic::position, 1},
        {"NORMAL", Semantic::normal, 1},
        {"COLOR", Semantic::colour, 4},
        {"BLENDWEIGHT", Semantic::blend_weight, 1},
        {"BLENDINDICES", Semantic::blend_indices, 1},
        {"FOG", Semantic::fog, 1},
        {"PSIZE", Semantic::point_size, 1},
        {"TANGENT", Semantic::tangent, 1},
        {"BINORMAL", Semantic::binormal, 1},
    };
    // For "TEXCOORD3" the last character that is no digit is at 7, so digits is 8 and index 3.
    // "NORMAL" has no number and gets index 0. "COLOR4" gives -1, as only 0 to 3 exist. A name of
    // digits alone makes npos + 1, which wraps to 0.
    size_t digits = name.find_last_not_of("0123456789") + 1;
    u32 index = digits < name.size() ? u32(std::atoi(std::string(name.substr(digits)).c_str())) : 0;
    for (const Name& known : names) {
        if (known.text == name.substr(0, digits) && index < known.count) {
            return int(u32(known.first) + index);
        }
    }
    return -1;
}

/// Puts a variable where its name or register says. Returns what is wrong with them.
std::string give_place(Stage stage, const std::vector<SpirvId>& ids, SpirvId& variable) {
    const std::string name(variable.name);
    // Inputs and outputs of the shader. A render target keeps its location; anything else takes
    // the number of its semantic. So a vertex output and a pixel input with the same semantic meet
    // at one location, in whatever order each shader declares them.
    if (variable.location != ~0u) {
        const bool is_target = variable.storage == storage_output && variable.semantic.starts_with("SV_TARGET");
        const int location = is_target ? int(variable.location) : semantic_find(variable.semantic);
        variable.location = u32(location);
        return location >= 0 ? ""
                             : "ERROR: " + name + " has an unknown semantic: " + std::string(variable.semantic) + "\n";
    }
    // Textures take bindings from 0 and samplers follow from texture_slots, both in one set.
    // Constants have their own set, where the pixel stage begins after the constant_slots of the
    // vertex stage: register 1 of a pixel shader becomes constant_slots + 1.
    u32 slots = texture_slots, first = 0;
    if (variable.storage == storage_constants) {
        slots = constant_slots;
        first = stage == Stage::pixel ? constant_slots : 0;
    } else if (variable.storage != storage_texture) {
        // Built-in inputs and outputs, which have no location, and the shader's own variables need
        // no place.
        return "";
    } else if (ids[ids[variable.type].pointee].is_sampler) {
        slots = sampler_slots;
        first = texture_slots;
    }
    // A binding that was never given is ~0u and is refused here too.
    if (variable.binding >= slots) {
        return "ERROR: " + name + " needs a register below " + std::to_string(slots) + "\n";
    }
    variable.binding += first;
    variable.set = variable.storage == storage_constants ? constant_set : texture_set;
    return "";
}

/// Gives registers and semantics their fixed places; the compiler by itself counts them in the order of the text.
/// Returns what is wrong with them.
std::string give_places(Stage stage, std::vector<u32>& spirv) {
    std::vector<SpirvId> ids = read_ids(spirv);
    std::string errors;
    // Only variables have a storage. give_place changes the numbers of one variable and reads just
    // types from the rest, so the order of ids does not matter.
    for (SpirvId& id : ids) {
        errors += id.storage != ~0u ? give_place(stage, ids, id) : "";
    }
    // The header can stay as it is: removing instructions adds no id, so the bound still holds.
    std::vector<u32> placed(spirv.begin(), spirv.begin() + spirv_header_words);
    for (size_t i = spirv_header_words, words; i < spirv.size(); i += words) {
        words = spirv[i] >> 16;
        const u32 op = spirv[i] & 0xFFFF;
        if (op == op_decorate) {
            // Writes the new number over the old one. For ids that are no variables the table
            // still holds what was read, so they are written back unchanged.
            if (const u32* const place = place_of(ids[spirv[i + 1]], spirv[i + 2])) {
                spirv[i + 3] = *place;
            }
        }
        // Drivers need not know the names of semantics.
        const bool is_name =
            op == op_decorate_string || op == op_member_decorate_string ||
            (op == op_extension && read_text(std::span(spirv).subspan(i + 1)).starts_with("SPV_GOOGLE"));
        // After this the semantics survive only as location numbers, which is why the table had to
        // be read first.
        if (!is_name) {
            placed.insert(placed.end(), spirv.begin() + i, spirv.begin() + i + words);
        }
    }
    // This frees the words that the texts in ids point into. The errors are copies and outlive
    // them.
    spirv = std::move(placed);
    return errors;
}

// ---- Reflection ----

void variable_note(const std::vector<SpirvId>& ids, const SpirvId& variable, Shader& shader) {
    // Bit n stands for location n, so location 5 sets 0x20. An unset location is ~0u and fails the
    // comparison, which also keeps the shift below 32.
    if (variable.location < 32 && variable.storage == storage_input) {
        shader.inputs |= 1u << variable.location;
    }
    if (variable.location < 32 && variable.storage == storage_output) {
        shader.outputs |= 1u << variable.location;
    }
    if (variable.set != texture_set) {
        return;
    }
    // Undoes the offset from give_place: binding texture_slots + 2 sets bit 2. The remainder keeps
    // the shift in range for code that was not numbered there.
    if (variable.binding >= texture_slots) {
        shader.samplers |= 1u << (variable.binding - texture_slots) % sampler_slots;
        return;
    }
    shader.textures |= 1u << variable.binding;
    // The type of a variable is a pointer, so the image is one step further on.
    u32 dimension = ids[ids[variable.type].pointee].dimension;
    shader.kinds[variable.binding] = dimension == dimension_cube     ? TextureKind::cube
                                     : dimension == dimension_volume ? TextureKind::volume
                                                                     : TextureKind::flat;
}

/// False when this is no SPIR-V, or was cut off.
bool reflect(std::span<const u32> spirv, Shader& shader) {
    const std::vector<SpirvId> ids = read_ids(spirv);
    for (const SpirvId& id : ids) {
        if (id.storage != ~0u) {
            variable_note(ids, id, shader);
        }
    }
    return !ids.empty();
}

}  // namespace

}  // namespace graphics
