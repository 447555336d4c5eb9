// Pipelines, and the driver's data that makes them faster to build the next time.
#include <algorithm>
#include <bit>
#include <cstring>

#include "platform/graphics/vulkan.h"

namespace graphics {

namespace {

// What the card calls a vertex format, how many bytes an element of it spans, and what its offset
// must be a multiple of.
struct VertexFormatInfo {
    VkFormat format;
    u8 bytes, alignment;
};
// Indexed by the number of an element's format, so the rows must stay in the order of that
// enumeration. The alignment is the size of one component for 16-bit and 32-bit formats, but all 4
// bytes for the 8-bit colours.
constexpr VertexFormatInfo vertex_formats[] = {
    {VK_FORMAT_R32_SFLOAT, 4, 4},           {VK_FORMAT_R32G32_SFLOAT, 8, 4},        {VK_FORMAT_R32G32B32_SFLOAT, 12, 4},
    {VK_FORMAT_R32G32B32A32_SFLOAT, 16, 4}, {VK_FORMAT_R8G8B8A8_UNORM, 4, 4},       {VK_FORMAT_B8G8R8A8_UNORM, 4, 4},
    {VK_FORMAT_R16G16_SSCALED, 4, 2},       {VK_FORMAT_R16G16B16A16_SSCALED, 8, 2}, {VK_FORMAT_R16G16_SNORM, 4, 2},
    {VK_FORMAT_R16G16B16A16_SNORM, 8, 2},
};

// What draws set by themselves, so that one pipeline serves many.
constexpr VkDynamicState states_of_draws[] = {
    VK_DYNAMIC_STATE_VIEWPORT,
    VK_DYNAMIC_STATE_SCISSOR,
    VK_DYNAMIC_STATE_DEPTH_BIAS,
    VK_DYNAMIC_STATE_LINE_WIDTH,
    VK_DYNAMIC_STATE_BLEND_CONSTANTS,
    VK_DYNAMIC_STATE_STENCIL_REFERENCE,
    VK_DYNAMIC_STATE_STENCIL_COMPARE_MASK,
    VK_DYNAMIC_STATE_STENCIL_WRITE_MASK,
    VK_DYNAMIC_STATE_CULL_MODE,
    VK_DYNAMIC_STATE_FRONT_FACE,
    VK_DYNAMIC_STATE_PRIMITIVE_TOPOLOGY,
    VK_DYNAMIC_STATE_DEPTH_TEST_ENABLE,
    VK_DYNAMIC_STATE_DEPTH_WRITE_ENABLE,
    VK_DYNAMIC_STATE_DEPTH_COMPARE_OP,
    VK_DYNAMIC_STATE_STENCIL_TEST_ENABLE,
    VK_DYNAMIC_STATE_STENCIL_OP,
    VK_DYNAMIC_STATE_VERTEX_INPUT_BINDING_STRIDE,  // last: left out without vertex buffers
};

// What the pipeline's vertex input state points into. It has to live until build() has run, for
// Vulkan gets bare pointers to both lists.
struct VertexInput {
    std::vector<VkVertexInputAttributeDescription> attributes;
    std::vector<VkVertexInputBindingDescription> bindings;
};

bool options_check(const PipelineOptions& options);
VkPipelineShaderStageCreateInfo shader_stage(VkShaderStageFlagBits stage, const Shader& shader);
VertexInput vertex_input(const PipelineOptions& options, Pipeline& pipeline);
VkPipelineColorBlendAttachmentState blend_state(const Blend& blend);
bool build(VkGraphicsPipelineCreateInfo create, Pipeline& pipeline);

}  // namespace

// Checks the options, fills one create structure after another on the stack and has build() hand
// them to the driver; null when either refuses. Blending, wireframe, sample count and target
// formats are fixed here, so another choice of these needs another pipeline.
Owned<Pipeline> pipeline_create(Device& device, const PipelineOptions& options) {
    if (!options_check(options)) {
        return nullptr;
    }
    // Owned from here on, so that an early return lets go of it through Release. Its handle is
    // still null then, which vkDestroyPipeline accepts.
    Owned<Pipeline> pipeline(new Pipeline{&device, {}, options.shape, options.colour, options.depth, options.samples});
    VkPipelineShaderStageCreateInfo stages[2] = {shader_stage(VK_SHADER_STAGE_VERTEX_BIT, *options.vertex)};
    if (options.pixel) {
        stages[1] = shader_stage(VK_SHADER_STAGE_FRAGMENT_BIT, *options.pixel);
        pipeline->textures = options.pixel->textures;
        pipeline->samplers = options.pixel->samplers;
        pipeline->kinds = options.pixel->kinds;
    }

    const auto [attributes, bindings] = vertex_input(options, *pipeline);
    VkPipelineVertexInputStateCreateInfo input{VK_STRUCTURE_TYPE_PIPELINE_VERTEX_INPUT_STATE_CREATE_INFO};
    input.vertexBindingDescriptionCount = u32(bindings.size());
    input.pVertexBindingDescriptions = bindings.data();
    input.vertexAttributeDescriptionCount = u32(attributes.size());
    input.pVertexAttributeDescriptions = attributes.data();

    constexpr VkPrimitiveTopology shapes[] = {VK_PRIMITIVE_TOPOLOGY_POINT_LIST, VK_PRIMITIVE_TOPOLOGY_LINE_LIST,
                                              VK_PRIMITIVE_TOPOLOGY_TRIANGLE_LIST};
    VkPipelineInputAssemblyStateCreateInfo assembly{VK_STRUCTURE_TYPE_PIPELINE_INPUT_ASSEMBLY_STATE_CREATE_INFO};
    // Draws set the topology themselves, but by default Vulkan lets them choose only within the
    // class given here: a pipeline made for triangle lists may draw strips, but no lines.
    assembly.topology = shapes[u32(options.shape)];

    VkPipelineViewportStateCreateInfo viewport{VK_STRUCTURE_TYPE_PIPELINE_VIEWPORT_STATE_CREATE_INFO};
    viewport.viewportCount = 1;
    viewport.scissorCount = 1;

    VkPipelineRasterizationStateCreateInfo raster{VK_STRUCTURE_TYPE_PIPELINE_RASTERIZATION_STATE_CREATE_INFO};
    // Vulkan clips by depth unless clamping is on, so leaving out the clipping means asking for
    // the clamp. A card without the feature must not be asked, and goes on clipping.
    raster.depthClampEnable = !options.depth_clip && device.features.depthClamp;
    raster.polygonMode =
        options.wireframe && device.features.fillModeNonSolid ? VK_POLYGON_MODE_LINE : VK_POLYGON_MODE_FILL;
    // Enabled for good, because the amounts are dynamic: a draw that wants no bias sets zeros.
    raster.depthBiasEnable = VK_TRUE;

    VkPipelineMultisampleStateCreateInfo samples{VK_STRUCTURE_TYPE_PIPELINE_MULTISAMPLE_STATE_CREATE_INFO};
    samples.rasterizationSamples = VkSampleCountFlagBits(options.samples);

    VkPipelineDepthStencilStateCreateInfo depth{VK_STRUCTURE_TYPE_PIPELINE_DEPTH_STENCIL_STATE_CREATE_INFO};
    depth.maxDepthBounds = 1;

    VkPipelineColorBlendAttachmentState blend = blend_state(options.blend);
    VkPipelineColorBlendStateCreateInfo blends{VK_STRUCTURE_TYPE_PIPELINE_COLOR_BLEND_STATE_CREATE_INFO};
    blends.attachmentCount = options.colour != Format::none;
    blends.pAttachments = &blend;

    VkPipelineDynamicStateCreateInfo dynamic{VK_STRUCTURE_TYPE_PIPELINE_DYNAMIC_STATE_CREATE_INFO};
    // Takes the last entry, the stride, off the list when there are no attributes: 17 states with
    // vertex buffers, 16 without.
    dynamic.dynamicStateCount = u32(std::size(states_of_draws)) - attributes.empty();
    dynamic.pDynamicStates = states_of_draws;

    VkFormat colour_format = card_format(device, options.colour), depth_format = card_format(device, options.depth);
    // There is no render pass object to tell the formats, so they travel in this structure,
    // chained to the create info below. They must match the targets that are bound when the
    // pipeline draws.
    VkPipelineRenderingCreateInfo targets{VK_STRUCTURE_TYPE_PIPELINE_RENDERING_CREATE_INFO};
    targets.colorAttachmentCount = blends.attachmentCount;
    targets.pColorAttachmentFormats = &colour_format;
    targets.depthAttachmentFormat = depth_format;
    if (format_info(options.depth).aspects & VK_IMAGE_ASPECT_STENCIL_BIT) {
        targets.stencilAttachmentFormat = depth_format;
    }

    VkGraphicsPipelineCreateInfo create{VK_STRUCTURE_TYPE_GRAPHICS_PIPELINE_CREATE_INFO, &targets};
    create.stageCount = options.pixel ? 2 : 1;
    create.pStages = stages;
    create.pVertexInputState = &input;
    create.pInputAssemblyState = &assembly;
    create.pViewportState = &viewport;
    create.pRasterizationState = &raster;
    create.pMultisampleState = &samples;
    create.pDepthStencilState = &depth;
    create.pColorBlendState = &blends;
    create.pDynamicState = &dynamic;
    create.layout = device.layout;
    if (!build(create, *pipeline)) {
        return nullptr;
    }
    return pipeline;
}

// Submitted work may still use the pipeline, so the handle and the object go together in a
// deferred call. The lambda reads the device from the pipeline, which must therefore be deleted
// last.
void Release::operator()(Pipeline* pipeline) const {
    release_later(*pipeline->device, [pipeline] {
        vkDestroyPipeline(pipeline->device->handle, pipeline->handle, nullptr);
        delete pipeline;
    });
}

// ---- The driver's data ----

std::vector<u8> pipeline_data(Device& device) {
    auto get = [&](size_t* size, u8* data) {
        return vkGetPipelineCacheData(device.handle, device.pipelines, size, data);
    };
    constexpr size_t header = sizeof(VkPipelineCacheHeaderVersionOne);  // which some drivers write, but don't count
    size_t size = 0;
    std::vector<u8> data;
    VkResult result;
    // Asks for the size, then reads. A cache that grew between the two calls makes the read end
    // with VK_INCOMPLETE, and both start over with the larger size.
    do {  // other threads may add pipelines meanwhile
        get(&size, nullptr);
        size = std::max(size, header);
        data.resize(size);
        result = get(&size, data.data());
    } while (result == VK_INCOMPLETE);
    // The driver has put the number of bytes it wrote into size. The result is no shorter than the
    // 32 bytes of the header, which a driver that leaves it out of the count would otherwise lose;
    // it is empty when reading failed.
    data.resize(check(result, "reading the pipeline cache") ? std::max(size, header) : 0);
    return data;
}

// Loads the data into a cache of its own, merges that into the device's cache and throws it away.
// The header is compared first, because Vulkan quietly starts with an empty cache on data from
// another card or driver, and the caller would not learn of it.
bool pipeline_data_add(Device& device, std::span<const u8> data) {
    VkPhysicalDeviceProperties card;
    vkGetPhysicalDeviceProperties(device.card, &card);
    VkPipelineCacheHeaderVersionOne header;
    if (data.size() < sizeof header) {
        return fail(Failure::invalid, "the pipeline data is too short");
    }
    std::memcpy(&header, data.data(), sizeof header);
    if (header.headerVersion != VK_PIPELINE_CACHE_HEADER_VERSION_ONE || header.vendorID != card.vendorID ||
        header.deviceID != card.deviceID ||
        std::memcmp(header.pipelineCacheUUID, card.pipelineCacheUUID, VK_UUID_SIZE)) {
        return fail(Failure::invalid, "the pipeline data belongs to another graphics card or driver");
    }

    VkPipelineCacheCreateInfo create{VK_STRUCTURE_TYPE_PIPELINE_CACHE_CREATE_INFO};
    create.initialDataSize = data.size();
    create.pInitialData = data.data();
    VkPipelineCache cache;
    if (!check(vkCreatePipelineCache(device.handle, &create, nullptr, &cache), "reading pipeline data")) {
        return false;
    }
    // Merging needs the target cache to itself, while build() may use it from several threads at
    // once under the shared lock. The temporary cache goes whether or not the merge worked.
    std::unique_lock guard(device.pipelines_lock);
    VkResult result = vkMergePipelineCaches(device.handle, device.pipelines, 1, &cache);
    vkDestroyPipelineCache(device.handle, cache, nullptr);
    return check(result, "reading pipeline data");
}

u32 pipelines_compiled(const Device& device) {
    return device.pipelines_compiled;
}

namespace {

// Semantics are bits in a mask: what the shader reads, less what the elements give, is missing.
// With inputs 1011 and given 0011 in binary, 1000 is left, and countr_zero names semantic 3. The
// pixel shader's inputs are held against the vertex shader's outputs in the same way.
bool options_check(const PipelineOptions& options) {
    if (!options.vertex || options.vertex->stage != Stage::vertex ||
        (options.pixel && options.pixel->stage != Stage::pixel)) {
        return fail(Failure::invalid, "a pipeline needs a vertex shader, and a pixel shader or none");
    }
    if (format_is_depth(options.colour) || (options.depth != Format::none && !format_is_depth(options.depth))) {
        return fail(Failure::invalid, "a pipeline's target formats are mixed up");
    }
    u32 given = 0;
    for (const VertexElement& element : options.elements) {
        // A semantic becomes the location of its attribute, so it may come only once.
        if (element.stream >= vertex_streams || given & 1u << u32(element.semantic) ||
            element.offset % vertex_formats[u32(element.format)].alignment) {
            return fail(Failure::invalid, "a pipeline's vertex elements do not fit together");
        }
        given |= 1u << u32(element.semantic);
    }
    if (u32 missing = options.vertex->inputs & ~given) {
        return fail(Failure::invalid,
                    "the vertex buffers lack semantic " + std::to_string(std::countr_zero(missing)) + " of the shader");
    }
    if (u32 missing = options.pixel ? options.pixel->inputs & ~options.vertex->outputs : 0) {
        return fail(Failure::invalid, "the pixel shader reads semantic " + std::to_string(std::countr_zero(missing)) +
                                          ", which the vertex shader does not write");
    }
    return true;
}

VkPipelineShaderStageCreateInfo shader_stage(VkShaderStageFlagBits stage, const Shader& shader) {
    VkPipelineShaderStageCreateInfo info{VK_STRUCTURE_TYPE_PIPELINE_SHADER_STAGE_CREATE_INFO};
    info.stage = stage;
    info.module = shader.module;
    info.pName = "main";
    return info;
}

/// The elements that the vertex shader reads. Notes in the pipeline what their buffers must have.
VertexInput vertex_input(const PipelineOptions& options, Pipeline& pipeline) {
    VertexInput input;
    for (const VertexElement& element : options.elements) {
        const VertexFormatInfo& format = vertex_formats[u32(element.format)];
        // Skipped elements ask nothing of a buffer: their stream needs none unless another element
        // reads from it.
        if (!(options.vertex->inputs & 1u << u32(element.semantic))) {
            continue;
        }
        input.attributes.push_back({u32(element.semantic), element.stream, format.format, element.offset});
        // One binding for each stream, whose bit is set only afterwards. The stride is dynamic, so
        // the 0 here is not used.
        if (!(pipeline.streams & 1u << element.stream)) {
            input.bindings.push_back({element.stream, 0, VK_VERTEX_INPUT_RATE_VERTEX});
        }
        pipeline.streams |= 1u << element.stream;
        u16& extent = pipeline.extents[element.stream];
        // The bytes that one vertex takes up to the end of its furthest element. A position of 12
        // bytes at offset 0 and a colour of 4 bytes at 12 give 12, then 16. The alignment is the
        // strictest among them, here 4.
        extent = std::max<u16>(extent, element.offset + format.bytes);
        u8& alignment = pipeline.alignments[element.stream];
        alignment = std::max(alignment, format.alignment);
    }
    return input;
}

VkPipelineColorBlendAttachmentState blend_state(const Blend& blend) {
    // In the order of our blend factors, which index it. The equations are cast instead, so their
    // numbers must be those of VkBlendOp.
    constexpr VkBlendFactor factors[] = {
        VK_BLEND_FACTOR_ZERO,
        VK_BLEND_FACTOR_ONE,
        VK_BLEND_FACTOR_SRC_COLOR,
        VK_BLEND_FACTOR_ONE_MINUS_SRC_COLOR,
        VK_BLEND_FACTOR_SRC_ALPHA,
        VK_BLEND_FACTOR_ONE_MINUS_SRC_ALPHA,
        VK_BLEND_FACTOR_DST_COLOR,
        VK_BLEND_FACTOR_ONE_MINUS_DST_COLOR,
        VK_BLEND_FACTOR_DST_ALPHA,
        VK_BLEND_FACTOR_ONE_MINUS_DST_ALPHA,
        VK_BLEND_FACTOR_CONSTANT_COLOR,
        VK_BLEND_FACTOR_ONE_MINUS_CONSTANT_COLOR,
        VK_BLEND_FACTOR_CONSTANT_ALPHA,
        VK_BLEND_FACTOR_ONE_MINUS_CONSTANT_ALPHA,
        VK_BLEND_FACTOR_SRC_ALPHA_SATURATE,
    };
    return {blend.on,
            factors[u32(blend.source)],
            factors[u32(blend.target)],
            VkBlendOp(blend.equation),
            factors[u32(blend.source_alpha)],
            factors[u32(blend.target_alpha)],
            VkBlendOp(blend.equation_alpha),
            blend.write_mask & 15u};
}

/// Has the driver build the pipeline, and counts those that it did not find in its data.
bool build(VkGraphicsPipelineCreateInfo create, Pipeline& pipeline) {
    Device& device = *pipeline.device;
    VkPipelineCreationFeedback feedback{};
    VkPipelineCreationFeedbackCreateInfo wish{VK_STRUCTURE_TYPE_PIPELINE_CREATION_FEEDBACK_CREATE_INFO, create.pNext};
    wish.pPipelineCreationFeedback = &feedback;
    create.pNext = &wish;
    // Shared, because Vulkan guards the cache itself while pipelines are built; only the merge in
    // pipeline_data_add() must be kept out.
    std::shared_lock guard(device.pipelines_lock);
    if (!check(vkCreateGraphicsPipelines(device.handle, device.pipelines, 1, &create, nullptr, &pipeline.handle),
               "making a pipeline")) {
        return false;
    }
    // Drivers need not fill in the feedback; its flags then stay 0, and the pipeline counts as
    // compiled.
    if (!(feedback.flags & VK_PIPELINE_CREATION_FEEDBACK_APPLICATION_PIPELINE_CACHE_HIT_BIT)) {
        device.pipelines_compiled++;
    }
    return true;
}

}  // namespace

}  // namespace graphics
