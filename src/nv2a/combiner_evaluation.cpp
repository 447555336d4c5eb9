// The register combiners. Their program is taken apart once for each draw, and then runs for many pixels.
#include "nv2a/combiner_evaluation.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace nv2a {
namespace {

using Input = CombinerSteps::Input;
using Kind = CombinerSteps::Kind;
using Step = CombinerSteps::Step;

// Declared early because StepWriter::add runs steps on constants while it is still writing.
Lanes run_step(const Step& step, const CombinerSlots& slots);

/// Writes the steps. Its registers hold where their numbers come from, not the numbers themselves.
class StepWriter {
  public:
    explicit StepWriter(const CombinerProgram& program);
    void set_constant(CombinerRegister target, u32 colour);
    void add_stage(const CombinerStage& stage, bool mux_by_high_bit);
    void add_final_stage(u32 abcd, u32 efg);
    CombinerSteps finish() &&;

  private:
    using Channels = std::array<Input, 4>;
    using Registers = std::array<Channels, 16>;

    void add_outputs(u32 inputs, const CombinerOutput& output, u32 first_channel, u32 end_channel, Kind mux,
                     Registers& after);
    // Returns where an operand comes from, with its mapping, and emits no step.
    Input read(u32 inputs, u32 index, u32 channel) const;
    Input dot(u32 inputs, u32 first);
    Input add(Step step);
    bool is_within_0_and_1(const Input& input) const;
    bool gives_0_to_1(const Step& step) const;

    Registers registers_{};
    std::array<Step, 4> result_{};  // the last steps, where there is a final stage
    bool has_final_stage_ = false;
    // The step at position i writes slot pixel_slots + i, so a step reads only pixel slots and
    // those of earlier steps.
    std::vector<Step> steps_;
    std::vector<bool> slots_from_0_to_1_;  // those whose numbers never lie outside
};

}  // namespace

// Turns the settings into a short list of steps. Stages are written in order, as each reads the
// registers that the one before left behind. Constants are numbers by now, so a change of a
// constant needs new steps.
CombinerSteps combiner_steps(const CombinerSettings& settings) {
    const CombinerProgram& program = settings.program;
    const CombinerConstants& constants = settings.constants;
    const CombinerControl control = combiner_control(program.control);
    StepWriter writer(program);
    for (u32 i = 0; i < control.stages; ++i) {
        // Without constants of their own, all stages share entry 0. They are set before add_stage,
        // which takes their numbers at once.
        writer.set_constant(register_constant0, constants.constant0[control.own_constants0 ? i : 0]);
        writer.set_constant(register_constant1, constants.constant1[control.own_constants1 ? i : 0]);
        writer.add_stage(program.stages[i], control.mux_by_high_bit);
    }
    // If both words are 0 there is no final stage, and finish takes the colour from r0.
    if (program.final_abcd || program.final_efg) {
        writer.set_constant(register_constant0, constants.final_constant0);
        writer.set_constant(register_constant1, constants.final_constant1);
        writer.add_final_stage(program.final_abcd, program.final_efg);
    }
    return std::move(writer).finish();
}

// The caller must have filled the pixel slots that read_slots names. The steps run strictly in
// order, because later ones read the slots of earlier ones.
ColourLanes rc_eval(const CombinerSteps& steps, CombinerSlots& slots) {
    for (const Step& step : steps.steps) {
        slots[step.slot] = run_step(step, slots);
    }
    ColourLanes result;
    std::ranges::transform(steps.result, result.begin(), [&slots](const Input& input) {
        // A channel may have come down to a plain number, for which no step or slot exists.
        return input.slot == Input::constant ? Lanes(input.number) : slots[static_cast<u32>(input.slot)];
    });
    return result;
}

// Does a single pixel by way of the lanes and takes the answer from lane 0. It writes the steps
// anew at each call, so for many pixels it is better to keep the steps and use the other rc_eval.
Colour rc_eval(const CombinerSettings& settings, const PixelInputs& pixel) {
    CombinerSlots slots;
    const auto set = [&slots](u32 index, const Colour& colour) {
        std::ranges::copy(colour, slots.pixels[index].begin());
    };
    set(pixel_fog, pixel.fog);
    set(pixel_diffuse, pixel.diffuse);
    set(pixel_specular, pixel.specular);
    for (u32 i = 0; i < texture_stages; ++i) {
        set(pixel_texture0 + i, pixel.texels[i]);
    }
    const ColourLanes result = rc_eval(combiner_steps(settings), slots);
    return {result[0][0], result[1][0], result[2][0], result[3][0]};
}

// Gives red, green, blue, alpha from a word A8R8G8B8: 0xFF800000 becomes about (0.502, 0, 0, 1).
Colour rc_unpack(u32 word) {
    const auto channel = [word](u32 shift) { return static_cast<f32>(word >> shift & 255) / 255.0f; };
    return {channel(16), channel(8), channel(0), channel(24)};
}

u32 rc_pack(const Colour& colour) {
    const auto channel = [&colour](u32 index) {
        // Limits first, so that no channel spills into its neighbour, then rounds to the nearest
        // step: 0.5 gives 127.5 + 0.5 = 128.
        return static_cast<u32>(std::clamp(colour[index], 0.0f, 1.0f) * 255.0f + 0.5f);
    };
    return channel(3) << 24 | channel(0) << 16 | channel(1) << 8 | channel(2);
}

namespace {

Lanes map_input(const Lanes& x, InputMapping mapping);

// ---- Writing steps -------------------------------------------------------------------------------------------------

constexpr Input zero, one{.number = 1};
constexpr f32 unlimited = std::numeric_limits<f32>::infinity();
// Every pixel colour takes four slots, one for each channel; the slots of the steps follow after
// them.
constexpr u32 pixel_slots = 4 * pixel_colour_count;

StepWriter::StepWriter(const CombinerProgram& program) {
    const auto set = [this](u32 target, u32 colour) {
        for (u32 i = 0; i < 4; ++i) {
            // Channel i of colour n is slot 4n + i, so the blue of colour 2 is slot 10. Registers
            // that are not set here begin as the constant 0.
            registers_[target][i].slot = static_cast<s32>(4 * colour + i);
        }
    };
    set(register_fog, pixel_fog);
    set(register_diffuse, pixel_diffuse);
    set(register_specular, pixel_specular);
    for (u32 i = 0; i < texture_stages; ++i) {
        set(register_texture0 + i, pixel_texture0 + i);
    }
    // Takes for granted that the pixel's colours lie within 0 and 1. Limits are left out on the
    // strength of this, so other inputs would give wrong results.
    slots_from_0_to_1_.assign(pixel_slots, true);
    const bool has_texture = texture_mode(program, 0) != TextureMode::none;
    // The alpha of r0 starts as that of texture 0, or as 1 where stage 0 has no texture; a first
    // stage may read it before anything has written it.
    registers_[register_r0][3] = has_texture ? registers_[register_texture0][3] : one;
}

void StepWriter::set_constant(CombinerRegister target, u32 colour) {
    // Kept as numbers rather than slots, which lets add work out whole steps in advance.
    std::ranges::transform(rc_unpack(colour), registers_[target].begin(),
                           [](f32 number) { return Input{.number = number}; });
}

void StepWriter::add_stage(const CombinerStage& stage, bool mux_by_high_bit) {
    const Kind mux = mux_by_high_bit ? Kind::choice_by_half : Kind::choice_by_bit;
    CombinerOutput alpha = combiner_output(stage.alpha_outputs);
    // The alpha half knows neither dot products nor copies from blue to alpha, so these flags are
    // cleared whatever its word says.
    alpha.ab_dot = alpha.cd_dot = alpha.ab_blue_to_alpha = alpha.cd_blue_to_alpha = false;
    Registers after = registers_;  // everything is read before anything is written
    add_outputs(stage.colour_inputs, combiner_output(stage.colour_outputs), 0, 3, mux, after);
    // Comes after the colour half, so that its alpha replaces one that the colour half copied from
    // blue into the same register.
    add_outputs(stage.alpha_inputs, alpha, 3, 4, mux, after);
    registers_ = after;
}

void StepWriter::add_outputs(u32 inputs, const CombinerOutput& output, u32 first_channel, u32 end_channel, Kind mux,
                             Registers& after) {
    // Made once and shared by the three channels, as a dot product gives them all the same number.
    const Input ab_dot = output.ab_dot ? dot(inputs, 0) : zero, cd_dot = output.cd_dot ? dot(inputs, 2) : zero;
    const auto write = [&](u32 target, Kind kind, bool is_cd, bool blue_to_alpha) {
        // Outputs that go nowhere make no steps.
        if (!register_is_writable(target)) {
            return;
        }
        for (u32 channel = first_channel; channel < end_channel; ++channel) {
            // The chooser is the alpha of r0 from before this stage: registers_ does not change
            // until add_stage is done.
            Step step{.kind = kind, .chooser = registers_[register_r0][3], .mapping = output.mapping};
            // A dot product takes the place of A times B as itself times 1, so the same kinds of
            // step serve both cases.
            step.a = output.ab_dot ? ab_dot : read(inputs, 0, channel);
            step.b = output.ab_dot ? one : read(inputs, 1, channel);
            step.c = output.cd_dot ? cd_dot : read(inputs, 2, channel);
            step.d = output.cd_dot ? one : read(inputs, 3, channel);
            // A product step uses only a and b, so C and D move there.
            if (is_cd) {
                step.a = step.c;
                step.b = step.d;
            }
            after[target][channel] = add(step);
        }
        if (blue_to_alpha) {
            // Reads from `after`, since it is the blue just written that goes to alpha, with its
            // mapping and limits applied.
            after[target][3] = after[target][2];
        }
    };
    // The order decides when outputs name the same register: CD replaces AB, and the sum replaces
    // both.
    write(output.ab, Kind::product, false, output.ab_blue_to_alpha);
    write(output.cd, Kind::product, true, output.cd_blue_to_alpha);
    write(output.sum, output.mux ? mux : Kind::sum, false, false);
}

void StepWriter::add_final_stage(u32 abcd, u32 efg) {
    // A copy from before the sum and product registers are filled below.
    const Registers before = registers_;
    const bool is_limited = efg & final_limits_sum;
    for (u32 i = 0; i < 3; ++i) {
        // 1 - x + y is a mix: x * 0 + (1 - x) * 1 + y.
        Input specular = before[register_specular][i];
        if (efg & final_inverts_specular) {
            specular = add(
                {.kind = Kind::mix, .a = specular, .b = zero, .c = one, .lowest = -unlimited, .highest = unlimited});
        }
        const Input r0 = before[register_r0][i];
        Step sum{.kind = Kind::sum, .a = r0, .b = one, .c = specular, .d = one};
        if (efg & final_inverts_r0) {
            // Gives 1 - r0 + specular. With r0 = 0.25 and specular = 0.5 that is 1.25, which the
            // limit below cuts to 1 if the title asks for it.
            sum = {.kind = Kind::mix, .a = r0, .b = zero, .c = one, .d = specular};
        }
        sum.lowest = is_limited ? 0 : -unlimited;
        sum.highest = is_limited ? 1 : unlimited;
        registers_[register_sum][i] = add(sum);
    }
    registers_[register_sum][3] = registers_[register_product][3] = zero;
    for (u32 i = 0; i < 3; ++i) {
        // E and F may name the sum, so it must be in its register by now. A to D and G may also
        // name the product of E and F, so they are read last.
        const Input e = read(efg, 0, i), f = read(efg, 1, i);
        registers_[register_product][i] =
            add({.kind = Kind::product, .a = e, .b = f, .lowest = -unlimited, .highest = unlimited});
    }
    for (u32 i = 0; i < 3; ++i) {
        // Stands for A * B + (1 - A) * C + D. With A = 0.25, B = 0.8, C = 0.4 and D = 0.1 that is
        // 0.2 + 0.3 + 0.1 = 0.6. These steps are kept aside, and finish adds them.
        result_[i] = {.kind = Kind::mix,
                      .a = read(abcd, 0, i),
                      .b = read(abcd, 1, i),
                      .c = read(abcd, 2, i),
                      .d = read(abcd, 3, i)};
    }
    // G alone makes the alpha of the pixel. Channel 3 makes read take the alpha of its register,
    // or the blue if the input does not ask for alpha.
    result_[3] = {.kind = Kind::product, .a = read(efg, 2, 3), .b = one};
    has_final_stage_ = true;
}

// Adds the four result steps, then drops every step that does not lead to one of them. It may be
// called only once, on a writer that is given up.
CombinerSteps StepWriter::finish() && {
    CombinerSteps result;
    for (u32 i = 0; i < 4; ++i) {
        Step step =
            has_final_stage_ ? result_[i] : Step{.kind = Kind::product, .a = registers_[register_r0][i], .b = one};
        // A finished colour has no negative channels, whatever the registers held.
        step.lowest = 0;
        result.result[i] = add(step);
    }
    // From the last step to the first: those whose results somebody needs.
    std::vector<bool> is_needed(pixel_slots + steps_.size());
    const auto need = [&is_needed](const Input& input) {
        if (input.slot != Input::constant) {
            is_needed[static_cast<u32>(input.slot)] = true;
        }
    };
    std::ranges::for_each(result.result, need);
    // Going backwards, all users of a slot have been seen before the step that writes it, so one
    // pass is enough.
    for (u32 i = static_cast<u32>(steps_.size()); i-- > 0;) {
        const Step& step = steps_[i];
        if (!is_needed[step.slot]) {
            continue;
        }
        // add_outputs fills in the chooser for every step. Counting it for the other kinds would
        // keep the steps behind the alpha of r0 for nothing.
        const bool has_choice = step.kind == Kind::choice_by_bit || step.kind == Kind::choice_by_half;
        std::ranges::for_each(std::array{step.a, step.b, step.c, step.d, has_choice ? step.chooser : zero}, need);
        // A step keeps its slot number even when others before it are dropped, so the numbers may
        // have gaps.
        result.steps.push_back(step);
    }
    std::ranges::reverse(result.steps);
    for (u32 slot = 0; slot < pixel_slots; ++slot) {
        // One bit for each pixel slot tells the caller which inputs it has to supply. This holds
        // for up to 32 slots.
        result.read_slots |= is_needed[slot] ? 1u << slot : 0;
    }
    return result;
}

/// Input 0 (A) to 3 (D) of a word, for a colour channel or for alpha.
Input StepWriter::read(u32 inputs, u32 index, u32 channel) const {
    const CombinerInput wanted = combiner_input(inputs, index);
    // An input that does not ask for alpha reads its own colour channel. In the alpha half, where
    // channel is 3, it reads blue instead.
    Input input = registers_[wanted.source][wanted.alpha ? 3 : std::min(channel, 2u)];
    if (input.slot == Input::constant) {
        // Constants are mapped right here: 0.75 with `expanded` becomes 0.5, and no mapping is
        // left for later.
        input.number = map_input(input.number, wanted.mapping)[0];
        return input;
    }
    // `positive` only cuts off negative numbers. Where there can be none it is dropped, which also
    // lets add pass a plain copy on without a step.
    const bool is_positive = wanted.mapping == InputMapping::positive && is_within_0_and_1(input);
    input.mapping = is_positive ? InputMapping::unchanged : wanted.mapping;
    return input;
}

Input StepWriter::dot(u32 inputs, u32 first) {
    const auto a = [&](u32 channel) { return read(inputs, first, channel); };
    const auto b = [&](u32 channel) { return read(inputs, first + 1, channel); };
    // A step holds two products, so three need two steps: a0 * b0 + a1 * b1 first, then that sum *
    // 1 + a2 * b2. Neither has limits, as cutting the partial sum would falsify the total; the
    // step that uses the dot product applies mapping and limits.
    const Input two = add(
        {.kind = Kind::sum, .a = a(0), .b = b(0), .c = a(1), .d = b(1), .lowest = -unlimited, .highest = unlimited});
    return add(
        {.kind = Kind::sum, .a = two, .b = one, .c = a(2), .d = b(2), .lowest = -unlimited, .highest = unlimited});
}

/// Adds a step in its simplest form, and returns where its result will be.
Input StepWriter::add(Step step) {
    const auto is_zero = [](const Input& first, const Input& second) { return first.is(0) || second.is(0); };
    // With A = 0 the mix is C + D, and with A = 1 it is B + D. As a sum, this is written x * 1 + 1
    // * D.
    if (step.kind == Kind::mix && (step.a.is(0) || step.a.is(1))) {
        step.kind = Kind::sum;
        step.a = step.a.is(0) ? step.c : step.b;
        step.b = step.c = one;
    }
    // The first product is 0, so the second one moves to a and b, where a product step looks.
    if (step.kind == Kind::sum && is_zero(step.a, step.b)) {
        step.kind = Kind::product;
        step.a = step.c;
        step.b = step.d;
    }
    if (step.kind == Kind::sum && is_zero(step.c, step.d)) {
        step.kind = Kind::product;
    }
    if (step.kind == Kind::product) {
        // Operands that no longer count become 0, so that finish does not keep steps alive for
        // them.
        step.c = step.d = zero;
        if (is_zero(step.a, step.b)) {
            step.a = step.b = zero;
        } else if (step.a.is(1)) {
            // A factor of 1 belongs in b, where run_step looks for it to save the multiplication.
            std::swap(step.a, step.b);
        }
    }
    const auto is_constant = [](const Input& input) { return input.slot == Input::constant; };
    // Steps made of constants alone are run now and leave just a number. With a doubling output
    // mapping, 0.5 * 0.5 gives 0.5. Choices are left out, as their chooser may still depend on the
    // pixel.
    if (is_constant(step.a) && is_constant(step.b) && is_constant(step.c) && is_constant(step.d) &&
        (step.kind == Kind::product || step.kind == Kind::sum || step.kind == Kind::mix)) {
        // The slots can be empty because none of the operands reads one.
        static const CombinerSlots none{};
        return {.number = run_step(step, none)[0]};
    }
    const bool is_copy = step.kind == Kind::product && step.b.is(1) && step.mapping == OutputMapping::none;
    // Passes the input on in place of a step that would change nothing. This holds only if neither
    // a mapping nor a limit could alter the number.
    if (is_copy && step.a.mapping == InputMapping::unchanged && step.highest >= 1 && is_within_0_and_1(step.a)) {
        return step.a;
    }
    // The slot follows from the number of steps, so steps_ and slots_from_0_to_1_ must always grow
    // together.
    step.slot = pixel_slots + static_cast<u32>(steps_.size());
    slots_from_0_to_1_.push_back(gives_0_to_1(step));
    steps_.push_back(step);
    return {.slot = static_cast<s32>(step.slot)};
}

bool StepWriter::is_within_0_and_1(const Input& input) const {
    if (input.slot == Input::constant) {
        return input.number >= 0 && input.number <= 1;
    }
    // `inverted` limits its own result, so the slot behind it does not matter. For other mappings
    // the answer is no even where it might be yes, which costs a step but never a wrong colour.
    return input.mapping == InputMapping::inverted ||
           (input.mapping == InputMapping::unchanged && slots_from_0_to_1_[static_cast<u32>(input.slot)]);
}

// Products, sums, choices and mixes of numbers within 0 and 1 are never negative, and the upper
// limit sees to the rest. Lowering by a half breaks this: 0.25 would become -0.25, so then only a
// lower limit of 0 will do.
bool StepWriter::gives_0_to_1(const Step& step) const {
    const bool lowers = step.mapping == OutputMapping::minus_half || step.mapping == OutputMapping::minus_half_times_2;
    const std::array inputs{step.a, step.b, step.c, step.d};
    const bool is_positive =
        !lowers && std::ranges::all_of(inputs, [this](const Input& input) { return is_within_0_and_1(input); });
    return step.highest <= 1 && (step.lowest >= 0 || is_positive);
}

// ---- Running them --------------------------------------------------------------------------------------------------

Lanes map_output(Lanes x, OutputMapping mapping);

// Works on all lanes at once: inputs are mapped, combined, and the result is mapped and limited.
Lanes run_step(const Step& step, const CombinerSlots& slots) {
    const auto value = [&slots](const Input& input) {
        return input.slot == Input::constant ? Lanes(input.number)
                                             : map_input(slots[static_cast<u32>(input.slot)], input.mapping);
    };
    const auto product = [&](const Input& a, const Input& b) { return b.is(1) ? value(a) : value(a) * value(b); };
    Lanes result;
    switch (step.kind) {
        case Kind::product:
            result = product(step.a, step.b);
            break;
        case Kind::sum:
            result = product(step.a, step.b) + product(step.c, step.d);
            break;
        case Kind::choice_by_bit:
        case Kind::choice_by_half: {
            const Lanes chooser = value(step.chooser);
            // Takes C * D where the chooser is at least 0.5, or where its lowest bit as a number
            // up to 255 is set: 1.0 gives 255, which is odd.
            const Flags takes_cd =
                step.kind == Kind::choice_by_half ? chooser >= 0.5f : ((chooser * 255).as<s32>() & 1) > 0;
            // Both products are worked out, since neighbouring lanes may choose differently.
            result = choose(takes_cd, product(step.c, step.d), product(step.a, step.b));
            break;
        }
        case Kind::mix: {
            const Lanes a = value(step.a);
            result = a * value(step.b) + (1 - a) * value(step.c) + value(step.d);
            break;
        }
    }
    // The limits come after the mapping: 0.75 doubled is 1.5, and an upper limit of 1 then makes
    // it 1.
    return limited(map_output(result, step.mapping), step.lowest, step.highest);
}

Lanes map_input(const Lanes& x, InputMapping mapping) {
    // All mappings but `unchanged` and `negated` take negative numbers as 0: for -0.25, `expanded`
    // gives -1 and `half_lowered` gives -0.5.
    const Lanes positive = maximum(x, 0);
    switch (mapping) {
        case InputMapping::positive:
            return positive;
        case InputMapping::inverted:
            // The upper limit keeps the result from falling below 0 when x is above 1;
            // is_within_0_and_1 relies on it.
            return 1 - minimum(positive, 1);
        case InputMapping::expanded:
            return 2 * positive - 1;
        case InputMapping::expanded_negated:
            return 1 - 2 * positive;
        case InputMapping::half_lowered:
            return positive - 0.5f;
        case InputMapping::half_lowered_negated:
            return 0.5f - positive;
        case InputMapping::unchanged:
            return x;
        case InputMapping::negated:
            return 0 - x;
    }
    return x;
}

Lanes map_output(Lanes x, OutputMapping mapping) {
    // The half is taken off before the scaling: 0.75 becomes 0.25 and then 0.5. The other way
    // round it would be 1.
    if (mapping == OutputMapping::minus_half || mapping == OutputMapping::minus_half_times_2) {
        x = x - 0.5f;
    }
    if (mapping == OutputMapping::times_2 || mapping == OutputMapping::minus_half_times_2) {
        x = x * 2;
    }
    if (mapping == OutputMapping::times_4) {
        x = x * 4;
    }
    if (mapping == OutputMapping::half) {
        x = x * 0.5f;
    }
    return x;
}

}  // namespace

}  // namespace nv2a
