// Turns HLSL text into SPIR-V, and finds out which registers and semantics a shader uses.
#include <glslang/Public/ResourceLimits.h>
#include <glslang/Public/ShaderLang.h>
#include <glslang/SPIRV/GlslangToSpv.h>

#include <glslang/Include/Types.h>
#include <glslang/MachineIndependent/iomapper.h>

#include <cstring>

#include "platform/graphics/vulkan.h"

namespace graphics {

namespace {

// Bindings in the shader: textures and samplers in the first set, constants in the second, vertex stage first.
constexpr u32 texture_set = 0, constant_set = 1;

/// Gives registers and semantics their fixed places; the compiler by itself counts them in the order of the text.
class Places : public glslang::TIoMapResolver {
  public:
    explicit Places(Stage stage) : stage_(stage) {}
    std::string errors;

    int resolveBinding(EShLanguage, glslang::TVarEntryInfo& entry) override;
    int resolveSet(EShLanguage, glslang::TVarEntryInfo& entry) override;
    int resolveInOutLocation(EShLanguage, glslang::TVarEntryInfo& entry) override;

    bool validateBinding(EShLanguage, glslang::TVarEntryInfo&) override { return true; }
    bool validateInOut(EShLanguage, glslang::TVarEntryInfo&) override { return true; }
    int resolveUniformLocation(EShLanguage, glslang::TVarEntryInfo&) override { return -1; }
    int resolveInOutComponent(EShLanguage, glslang::TVarEntryInfo&) override { return -1; }
    int resolveInOutIndex(EShLanguage, glslang::TVarEntryInfo&) override { return -1; }
    void notifyBinding(EShLanguage, glslang::TVarEntryInfo&) override {}
    void notifyInOut(EShLanguage, glslang::TVarEntryInfo&) override {}
    void beginNotifications(EShLanguage) override {}
    void endNotifications(EShLanguage) override {}
    void beginResolve(EShLanguage) override {}
    void endResolve(EShLanguage) override {}
    void beginCollect(EShLanguage) override {}
    void endCollect(EShLanguage) override {}
    void reserverStorageSlot(glslang::TVarEntryInfo&, TInfoSink&) override {}
    void reserverResourceSlot(glslang::TVarEntryInfo&, TInfoSink&) override {}
    void addStage(EShLanguage, glslang::TIntermediate&) override {}

  private:
    Stage stage_;
};

bool reflect(std::span<const u32> spirv, Shader& shader);

}  // namespace

std::vector<u32> shader_compile(Stage stage, std::string_view hlsl, const char* entry) {
    static const bool initialised = glslang::InitializeProcess();
    EShLanguage language = stage == Stage::vertex ? EShLangVertex : EShLangFragment;
    constexpr auto messages =
        EShMessages(EShMsgReadHlsl | EShMsgSpvRules | EShMsgVulkanRules | EShMsgHlslOffsets | EShMsgHlslLegalization);
    glslang::TShader shader(language);
    const char* text = hlsl.data();
    int length = int(hlsl.size());
    shader.setStringsWithLengths(&text, &length, 1);
    shader.setEntryPoint("main");
    shader.setSourceEntryPoint(entry);
    shader.setEnvInput(glslang::EShSourceHlsl, language, glslang::EShClientVulkan, 100);
    shader.setEnvClient(glslang::EShClientVulkan, glslang::EShTargetVulkan_1_2);
    shader.setEnvTarget(glslang::EShTargetSpv, glslang::EShTargetSpv_1_5);
    glslang::TProgram program;
    program.addShader(&shader);
    Places places(stage);
    std::string errors;
    if (!initialised) {
        errors = "the shader compiler does not start";
    } else if (!shader.parse(GetDefaultResources(), 100, false, messages)) {
        errors = shader.getInfoLog();
    } else if (!program.link(messages) || !program.mapIO(&places)) {
        errors = program.getInfoLog();
    }
    errors += places.errors;
    if (!errors.empty()) {
        fail(Failure::shader, std::move(errors));
        return {};
    }
    // The optimiser also turns functions that take textures into what Vulkan allows.
    glslang::SpvOptions options;
    options.disableOptimizer = false;
    std::vector<u32> spirv;
    glslang::GlslangToSpv(*program.getIntermediate(language), spirv, &options);
    return spirv;
}

Owned<Shader> shader_create(Device& device, Stage stage, std::span<const u32> spirv) {
    if (spirv.empty()) {
        return nullptr;
    }
    Owned<Shader> shader(new Shader{&device, stage, {}});
    if (!reflect(spirv, *shader)) {
        fail(Failure::invalid, "damaged shader code");
        return nullptr;
    }
    VkShaderModuleCreateInfo create{VK_STRUCTURE_TYPE_SHADER_MODULE_CREATE_INFO};
    create.codeSize = spirv.size_bytes();
    create.pCode = spirv.data();
    if (!check(vkCreateShaderModule(device.handle, &create, nullptr, &shader->module), "making a shader")) {
        return nullptr;
    }
    return shader;
}

void Release::operator()(Shader* shader) const {
    release_later(*shader->device, [shader] {
        vkDestroyShaderModule(shader->device->handle, shader->module, nullptr);
        delete shader;
    });
}

namespace {

// ---- Places of registers and semantics ----

bool is_constants(const glslang::TType& type) {
    return type.getBasicType() != glslang::EbtSampler;
}

int Places::resolveBinding(EShLanguage, glslang::TVarEntryInfo& entry) {
    const glslang::TType& type = entry.symbol->getType();
    u32 slots = texture_slots, first = 0;
    if (is_constants(type)) {
        slots = constant_slots;
        first = stage_ == Stage::pixel ? constant_slots : 0;
    } else if (type.getSampler().isPureSampler()) {
        slots = sampler_slots;
        first = texture_slots;
    }
    const glslang::TQualifier& qualifier = type.getQualifier();
    if (!qualifier.hasBinding() || qualifier.layoutBinding >= slots) {
        errors += "ERROR: " + std::string(entry.symbol->getName()) + " needs a register below " +
                  std::to_string(slots) + "\n";
        return entry.newBinding = 0;
    }
    return entry.newBinding = int(first + qualifier.layoutBinding);
}

int Places::resolveSet(EShLanguage, glslang::TVarEntryInfo& entry) {
    return entry.newSet = is_constants(entry.symbol->getType()) ? constant_set : texture_set;
}

/// The Semantic of a name such as "TEXCOORD3", or -1.
int semantic_find(std::string_view name) {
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
    size_t digits = name.find_last_not_of("0123456789") + 1;
    u32 index = digits < name.size() ? u32(std::atoi(std::string(name.substr(digits)).c_str())) : 0;
    for (const Name& known : names) {
        if (known.text == name.substr(0, digits) && index < known.count) {
            return int(u32(known.first) + index);
        }
    }
    return -1;
}

int Places::resolveInOutLocation(EShLanguage, glslang::TVarEntryInfo& entry) {
    const glslang::TQualifier& qualifier = entry.symbol->getType().getQualifier();
    if (qualifier.builtIn != glslang::EbvNone) {
        return entry.newLocation = -1;
    }
    std::string_view name = qualifier.semanticName ? qualifier.semanticName : "";
    if (stage_ == Stage::pixel && qualifier.storage == glslang::EvqVaryingOut && name.starts_with("SV_TARGET")) {
        return entry.newLocation = int(qualifier.layoutLocation);
    }
    int location = semantic_find(name);
    if (location < 0) {
        errors +=
            "ERROR: " + std::string(entry.symbol->getName()) + " has an unknown semantic: " + std::string(name) + "\n";
        return entry.newLocation = 0;
    }
    return entry.newLocation = location;
}

// ---- Reflection ----

enum SpirvWord : u32 {
    spirv_magic = 0x07230203,
    spirv_header_words = 5,
    op_type_image = 25,
    op_type_pointer = 32,
    op_function_end = 56,
    op_variable = 59,
    op_decorate = 71,
    decoration_location = 30,
    decoration_binding = 33,
    decoration_set = 34,
    storage_input = 1,
    storage_output = 3,
    dimension_volume = 2,
    dimension_cube = 3,
};

struct SpirvId {
    u32 pointee = 0, dimension = 0;
    u32 storage = ~0u, type = 0;  // of variables
    u32 location = ~0u, binding = ~0u, set = ~0u;
};

void variable_note(const std::vector<SpirvId>& ids, const SpirvId& variable, Shader& shader) {
    if (variable.location < 32 && variable.storage == storage_input) {
        shader.inputs |= 1u << variable.location;
    }
    if (variable.location < 32 && variable.storage == storage_output) {
        shader.outputs |= 1u << variable.location;
    }
    if (variable.set != texture_set) {
        return;
    }
    if (variable.binding >= texture_slots) {
        shader.samplers |= 1u << (variable.binding - texture_slots) % sampler_slots;
        return;
    }
    shader.textures |= 1u << variable.binding;
    u32 dimension = ids[ids[variable.type].pointee].dimension;
    shader.kinds[variable.binding] = dimension == dimension_cube     ? TextureKind::cube
                                     : dimension == dimension_volume ? TextureKind::volume
                                                                     : TextureKind::flat;
}

/// False when this is no SPIR-V, or was cut off.
bool reflect(std::span<const u32> spirv, Shader& shader) {
    constexpr u32 most_ids = 1 << 22;  // the limit of the language
    if (spirv.size() < spirv_header_words || spirv[0] != spirv_magic || spirv[3] > most_ids) {
        return false;
    }
    std::vector<SpirvId> ids(spirv[3]);
    u32 op = 0;
    for (size_t i = spirv_header_words; i < spirv.size();) {
        op = spirv[i] & 0xFFFF;
        u32 words = spirv[i] >> 16;
        if (words == 0 || words > spirv.size() - i) {
            return false;
        }
        std::span<const u32> operands = spirv.subspan(i + 1, words - 1);
        i += words;
        if (op != op_type_image && op != op_type_pointer && op != op_variable && op != op_decorate) {
            continue;
        }
        u32 id = operands[op == op_variable];
        if (operands.size() < 2 || id >= ids.size()) {
            return false;
        }
        if (op == op_type_image && operands.size() > 2) {
            ids[id].dimension = operands[2];
        }
        if (op == op_type_pointer && operands.size() > 2 && operands[2] < ids.size()) {
            ids[id].pointee = operands[2];
        }
        if (op == op_variable && operands.size() > 2 && operands[0] < ids.size()) {
            ids[id].type = operands[0];
            ids[id].storage = operands[2];
        }
        if (op == op_decorate && operands.size() > 2) {
            if (operands[1] == decoration_location) {
                ids[id].location = operands[2];
            }
            if (operands[1] == decoration_binding) {
                ids[id].binding = operands[2];
            }
            if (operands[1] == decoration_set) {
                ids[id].set = operands[2];
            }
        }
    }
    for (const SpirvId& id : ids) {
        if (id.storage != ~0u) {
            variable_note(ids, id, shader);
        }
    }
    return op == op_function_end;
}

}  // namespace

}  // namespace graphics
