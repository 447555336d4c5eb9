// The title's mathematics, with the values that the game's own code gives.
#include <array>
#include <bit>
#include <cmath>
#include <limits>

#include "support/title_test.h"
#include "title/maths/axis_rotation.h"
#include "title/maths/matrix.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"

using namespace title;

namespace {

// Pins down the mathematics at two levels: the C++ functions called directly, and functions called
// by their addresses with arguments as raw words. Besides ordinary values it fixes the results for
// infinity, NaN, zero lengths and overflow, and which argument or register a function hands back.
// Matrices work on row vectors, with the translation in the last row. Arctangents read a table
// that SetUp builds, so it must stand before they are called.
constexpr f32 infinity = std::numeric_limits<f32>::infinity();
constexpr f32 nan = std::numeric_limits<f32>::quiet_NaN();
// The single-precision value, which is slightly above the true one; results of turns are therefore
// compared with a tolerance.
constexpr f32 half_pi = 1.57079637f;

void expect_near(const Vec3& actual, const Vec3& expected) {
    EXPECT_NEAR(actual.x, expected.x, 1e-5);
    EXPECT_NEAR(actual.y, expected.y, 1e-5);
    EXPECT_NEAR(actual.z, expected.z, 1e-5);
}

void expect_near(const Mat4& actual, const Mat4& expected) {
    for (int i = 0; i < 4; ++i) {
        expect_near(actual.axis(i), expected.axis(i));
        EXPECT_NEAR(actual.rows[i].w, expected.rows[i].w, 1e-5);
    }
}

class MathTest : public TitleTest {
  protected:
    void SetUp() override {
        TitleTest::SetUp();
        // as math_set_up makes it, in memory of its own
        *Ptr<Ptr<f32>>{0x359FECu} = table;
        // There are 4097 entries, not 4096, because the ratio 1 itself needs the last one; entry i
        // holds the arctangent of i / 4096.
        for (int i = 0; i <= 4096; ++i) {
            table[i] = static_cast<f32>(std::atan2(i / 4096.0, 1.0));
        }
    }

    static constexpr Ptr<f32> table{0x300000};
};

TEST_F(MathTest, NumbersBecomeIntegersAsOnTheConsole) {
    // Rounding works like floor(x + 0.5), so 2.5 gives 3 but -2.5 gives -2. Ceiling works like
    // -floor(-x). When the value does not fit in 32 bits, the floor is 0 for positive and -1 for
    // negative numbers, which makes the ceiling of infinity 1. NaN gives 0 in all three.
    const struct {
        f32 x;
        s32 floor, ceiling, round;
    } cases[] = {
        {0.5f, 0, 1, 1},          {-0.5f, -1, 0, 0},   {2.5f, 2, 3, 3},
        {-2.5f, -3, -2, -2},      {-1.0f, -1, -1, -1}, {1e6f, 1000000, 1000000, 1000000},
        {2147483648.0f, 0, 1, 0}, {-3e9f, -1, 0, -1},  {infinity, 0, 1, 0},
        {-infinity, -1, 0, -1},   {nan, 0, 0, 0},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(math_floor_to_int(c.x), c.floor) << c.x;
        EXPECT_EQ(math_ceiling_to_int(c.x), c.ceiling) << c.x;
        EXPECT_EQ(math_round_to_int(c.x), c.round) << c.x;
    }
}

TEST_F(MathTest, VectorFunctionsLeaveTheirArgumentsInRegisters) {
    const GuestLocal<Vec3> out, a(Vec3{1, 2, 3}), b(Vec3{4, 5, 6});
    Callback<void(Ptr<Vec3>, Ptr<Vec3>, Ptr<Vec3>)>{0x15F210u}(out, a, b);
    EXPECT_EQ(out->z, 9);
    // The sum is not all that callers get: eax and ecx keep the addresses of the two operands and
    // edx that of the result.
    EXPECT_EQ(g_eax, a.ptr().address);
    EXPECT_EQ(g_ecx, b.ptr().address);
    EXPECT_EQ(g_edx, out.ptr().address);
}

TEST_F(MathTest, ArctangentsComeFromTheTable) {
    // Widened to double so that the differences below are formed in double precision and can be
    // compared exactly.
    const f64 half = half_pi;
    EXPECT_EQ(math_arctangent(1), table[4096]);
    EXPECT_EQ(math_arctangent(-0.25f), -table[1024]);
    // Ratios beyond 1 use the complement: 1 / 4 * 4096 = 1024, so the result is half pi minus that
    // entry. Infinity comes down to entry 0 in the same way.
    EXPECT_EQ(math_arctangent(4), half - table[1024]);
    EXPECT_EQ(math_arctangent(-infinity), table[0] - half);
    EXPECT_EQ(math_arctangent(nan), 0);
    // These edges differ from std::atan2, which gives 0 for two zeros and plus pi for (0, -1).
    EXPECT_EQ(math_arctangent_2(0, 0), half);
    EXPECT_EQ(math_arctangent_2(-1, 0), -half);
    EXPECT_EQ(math_arctangent_2(0, -1), -f64{3.14159274f});
    for (f64 angle = -3; angle <= 3; angle += 0.25) {
        const f32 x = static_cast<f32>(std::cos(angle)), y = static_cast<f32>(std::sin(angle));
        // One step of the table is 1 / 4096, about 0.00024, so the tolerance allows for an error
        // of roughly one entry.
        EXPECT_NEAR(math_arctangent_2(y, x), angle, 0.0003);
    }
}

TEST_F(MathTest, TheGamesOwnDrawsFollowFromTheirSeed) {
    *game_random_seed = 1;
    for (const u32 expected : {41u, 18467u, 6334u}) {
        EXPECT_EQ(game_random_next(), expected);
    }
    *game_random_seed = 1;
    // The fraction is the draw divided by 32767, so the first draw of 41 gives about 0.00125.
    EXPECT_NEAR(game_random_fraction(), 41 / 32767.0, 1e-6);
    // With one index there is nothing to choose and the result is 0; with two, leaving out index 1
    // allows only 0, however the draw falls.
    EXPECT_EQ(game_random_other_index(1, 5), 0);
    for (int i = 0; i < 20; ++i) {
        EXPECT_EQ(game_random_other_index(2, 1), 0);
    }
}

TEST_F(MathTest, RandomNumbersRepeatInEveryRun) {
    random_seed();
    const Ptr<u32> words{0x359FF4u};
    const u32 sum = words[0] + words[7];
    // Words 0 and 7 are added and the sum is rotated left by 3 bits; the result is also written
    // back to word 0.
    EXPECT_EQ(random_u32(), sum << 3 | sum >> 29);
    EXPECT_EQ(words[0], sum << 3 | sum >> 29);
    for (int i = 0; i < 1000; ++i) {
        const f64 number = random_f32();
        EXPECT_TRUE(number >= 0 && number < 1);
    }
    // This is draw 1002, after one integer and 1000 fractions. Repeating it with 1001 integers in
    // between shows that a fraction uses up exactly one draw.
    const u32 after = random_u32();
    random_seed();
    for (int i = 0; i < 1001; ++i) {
        random_u32();
    }
    EXPECT_EQ(random_u32(), after);
}

TEST_F(MathTest, VectorsWithoutLengthPointAlongTheirLastAxis) {
    Vec3 v{3, 0, 4};
    EXPECT_EQ(normalise(v), 5);
    expect_near(v, {0.6f, 0, 0.8f});
    // A vector of length 0 gets its last axis as direction, and the length returned is still 0; a
    // negative zero counts as zero.
    v = {-0.0f, 0, 0};
    EXPECT_EQ(normalise(v), 0);
    expect_near(v, {0, 0, 1});
    Vec2 flat{0, 0};
    normalise(flat);
    EXPECT_EQ(flat.y, 1);
    v = {nan, 0, 0};
    normalise(v);
    // NaN is not taken for a zero length, so it spreads to the components and the last axis is not
    // put in.
    EXPECT_TRUE(std::isnan(v.x) && std::isnan(v.z));
    v = {3e30f, 0, 0};  // its square is beyond single precision
    // The square, 9e60, overflows to infinity, and dividing by that leaves 0 in x. length_squared
    // returns a wider type and stays finite.
    EXPECT_EQ(normalise(v), infinity);
    EXPECT_EQ(v.x, 0);
    EXPECT_TRUE(std::isfinite(length_squared({3e30f, 0, 0})));
}

TEST_F(MathTest, MatricesApplyTheirFirstFactorFirst) {
    Mat4 turn = identity;
    mat4_rotate_z(turn, half_pi);
    Mat4 move = identity;
    move.translation() = {1, 2, 3};
    // The turn takes (1, 0, 0) to (0, 1, 0), and the move then gives (1, 3, 3). In the other order
    // the point is first at (2, 2, 3) and is turned to (-2, 2, 3).
    expect_near(transform({1, 0, 0}, turn * move), {1, 3, 3});
    expect_near(transform({1, 0, 0}, move * turn), {-2, 2, 3});
    expect_near(untransform(transform({4, 5, 6}, turn * move), turn * move), {4, 5, 6});

    Mat4 back;
    back = rigid_inverse(turn * move);
    expect_near(back * (turn * move), identity);
    Mat4 relative;
    relative = turn * move * rigid_inverse(move);
    expect_near(relative, turn);
    EXPECT_EQ(mat4_rotation_determinant(identity), 1);
}

TEST_F(MathTest, RotationFunctionsKeepTheLastRowAndColumn) {
    // All sixteen numbers differ, so a value that was overwritten or moved shows up.
    const Mat4 other{{{1, 2, 3, 4}, {5, 6, 7, 8}, {9, 10, 11, 12}, {13, 14, 15, 16}}};
    using Change = void (*)(Mat4&);
    // Several calls pass m as input and output at once, so these functions must read what they
    // need before they overwrite it.
    for (const Change change : std::initializer_list<Change>{
             [](Mat4& m) { mat4_multiply_rotation_in_place(m, m); },
             [](Mat4& m) { mat4_relative_rotation_in_place(m, m); }, [](Mat4& m) { mat4_scale_rotation(m, m, 3); },
             mat4_transpose_rotation, mat4_reset_rotation, [](Mat4& m) { mat4_set_euler_angles(m, 1, 2, 3); },
             [](Mat4& m) { mat4_rotate_x(m, 1); },
             [](Mat4& m) {
                 mat4_set_look_at_rolled(m, {}, {1, 0, 2}, 1);
             }}) {
        Mat4 m = other;
        change(m);
        for (int i = 0; i < 4; ++i) {
            EXPECT_EQ(m.rows[i].w, other.rows[i].w);
        }
        EXPECT_EQ(m.translation().y, 14);
        // Guards against a function that passes the checks above by doing nothing.
        EXPECT_NE(m.axis(1).x, 5);
    }
}

TEST_F(MathTest, AnglesComeBackFromTheirMatrix) {
    Mat4 m = identity;
    mat4_set_euler_angles(m, 0.5f, -1, 2);
    Vec3 angles;
    mat4_get_euler_angles(angles, m);
    EXPECT_NEAR(angles.x, 0.5, 0.001);
    EXPECT_NEAR(angles.y, -1, 0.001);
    EXPECT_NEAR(angles.z, 2, 0.001);
    // The middle angle is a quarter turn here, where the first and third turn about the same line;
    // the third is then set to 0.
    const Mat4 upright{{{0, 0, -1, 0}, {0, 1, 0, 0}, {1, 0, 0, 0}, {0, 0, 0, 1}}};
    mat4_get_euler_angles(angles, upright);
    EXPECT_EQ(angles.z, 0);
    EXPECT_NEAR(angles.y, half_pi, 0.001);
}

TEST_F(MathTest, ViewsAndMirrors) {
    Mat4 m;
    mat4_set_look_at(m, {1, 2, 3}, {1, 2, 9});
    // Looking along z gives an x axis of -1: the axes are mirrored, not merely turned.
    expect_near(m, {{{-1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {1, 2, 3, 1}}});
    mat4_set_look_at(m, {}, {0, 5, 0});
    // Looking straight up leaves no sideways direction, so the first two axes become zero vectors
    // and the matrix cannot be inverted.
    expect_near(m, {{{0, 0, 0, 0}, {0, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 0, 1}}});
    // The rolled version leaves the last column alone, so the matrix needs valid values there
    // first.
    m = identity;
    mat4_set_look_at_rolled(m, {}, {0, 0, 7}, 0);
    expect_near(m, identity);
    mat4_set_mirror(m, {0, 1, 0}, {0, 4, 0});
    // Mirroring at the plane y = 4 takes y to 8 - y: the factor -1, and twice the distance of the
    // plane as translation.
    expect_near(m, {{{1, 0, 0, 0}, {0, -1, 0, 0}, {0, 0, 1, 0}, {0, 8, 0, 1}}});
    mat4_set_perspective(m, 0.1f, 2, 1, 3);
    // With depths from 1 to 3, both z entries are -1.5: -3 / (3 - 1) and -1 * 3 / (3 - 1). The 1
    // in the last column carries z into w.
    expect_near(m, {{{0.5f, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, -1.5f, 1}, {0, 0, -1.5f, 0}}});
    mat4_set_orthographic(m, 4, 2, 1, 3);
    // The width 4 and the height 2 give 2 / 4 and 2 / 2; the depth gives -1 / (3 - 1) twice.
    expect_near(m, {{{0.5f, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, -0.5f, 0}, {0, 0, -0.5f, 1}}});
}

TEST_F(MathTest, AxisRotationsTurnTheOtherWay) {
    Vec3 axis{0, 0, 2}, out;
    vec3_rotate_about_axis(out, {1, 0, 0}, axis, half_pi);
    // mat4_rotate_z takes the same vector to (0, 1, 0) for the same angle.
    expect_near(out, {0, -1, 0});
    // The axis is normalised in place, so the caller's vector changes from length 2 to 1.
    EXPECT_EQ(axis.z, 1);

    Vec4 turn;
    vec3_turn_between({1, 0, 0}, {0, 1, 0}, turn);
    expect_near(turn.xyz(), {0, 0, 1});
    EXPECT_NEAR(turn.w, half_pi, 1e-6);
    // Opposite vectors have a cross product of zero and thus no axis, and the angle comes back as
    // 0.
    vec3_turn_between({1, 0, 0}, {-3, 0, 0}, turn);
    EXPECT_EQ(turn.w, 0);

    Mat4 m = identity;
    m.translation() = {10, 20, 30};
    mat4_rotate_about_point(m, {0, 0, 1}, {1, 0, 0}, half_pi);
    // The old translation is replaced, not added to. The point (1, 0, 0) must stay where it is:
    // turned it is (0, -1, 0), and the difference is (1, 1, 0).
    expect_near(m, {{{0, -1, 0, 0}, {1, 0, 0, 0}, {0, 0, 1, 0}, {1, 1, 0, 1}}});
}

TEST_F(MathTest, DistancesToSegments) {
    // The segment is given by its start and its extent, not by its end. Beyond either end the
    // nearest end counts: (13, 4) lies 3 and 4 away from (10, 0), so 25. Without extent the start
    // is the whole segment.
    const Vec3 start{0, 0, 0}, extent{10, 0, 0};
    EXPECT_EQ(vec3_segment_distance_squared(start, extent, {-3, 4, 0}), 25);
    EXPECT_EQ(vec3_segment_distance_squared(start, extent, {5, 2, 0}), 4);
    EXPECT_EQ(vec3_segment_distance_squared(start, extent, {13, 4, 0}), 25);
    EXPECT_EQ(vec3_segment_distance_squared(start, {}, {0, 2, 0}), 4);
}

/// Functions as original code calls them: by their addresses, with the words of their arguments.
using Words = std::array<u32, 4>;
// Their lengths and distances are whole numbers.
constexpr Vec4 first{3, 4, 12, 84}, second{-1, 7, 24, 168};

TEST_F(MathTest, OriginalCodeGetsNumbersOfVectors) {
    const GuestLocal<Vec4> a(first), b(second);
    const struct {
        u32 function;
        f64 result;
    } cases[] = {
        {0x15F5A0, 25}, {0x15F5C0, 313}, {0x15F5E0, 14425},  // dot products
        {0x15F610, 5},  {0x15F640, 13},  {0x15F680, 169},    // lengths
        {0x15F400, 5},  {0x15F440, 13},  {0x15F490, 85},     // distances
        {0x15F500, 25}, {0x15F530, 169}, {0x15F560, 7225},   // and their squares
    };
    for (const auto& c : cases) {
        // Both vectors are always passed; a function that measures a single one ignores the
        // second.
        EXPECT_EQ((Callback<f64(Ptr<Vec4>, Ptr<Vec4>)>{c.function}(a, b)), c.result) << std::hex << c.function;
    }
}

TEST_F(MathTest, OriginalCodeChangesVectorsAndGetsAnArgumentBack) {
    const GuestLocal<Vec4> out, a(first), b(second);
    // A quarter turn about z followed by a move. As a direction (3, 4, 12) becomes (-4, 3, 12),
    // and as a point (6, 23, 42); the inverse forms give (4, -3, 12) and (-16, 7, -18).
    const GuestLocal<Mat4> m(Mat4{{{0, 1, 0, 0}, {-1, 0, 0, 0}, {0, 0, 1, 0}, {10, 20, 30, 1}}});
    const u32 to = out.ptr().address, from = a.ptr().address, other = b.ptr().address, matrix = m.ptr().address;
    // Numbers travel as their bit pattern, since each argument is passed as one 32-bit word.
    const u32 half = std::bit_cast<u32>(0.5f);
    // The target starts as a copy of the first vector, so functions with two arguments change it
    // in place. A w of 84 in a result means that the function leaves w alone. Argument words left
    // out are 0.
    const struct {
        u32 function;
        Words arguments;
        Vec4 result;
        u32 returned;
    } cases[] = {
        {0x15F180, {to, other}, {2, 11, 36, 84}, to},
        {0x15F1C0, {to, other}, {2, 11, 36, 252}, to},
        {0x15F210, {to, from, other}, {2, 11, 36, 84}, from},
        {0x15F250, {to, from, other}, {2, 11, 36, 252}, from},
        {0x15F2A0, {to, other}, {4, -3, -12, 84}, to},
        {0x15F2E0, {to, other}, {4, -3, -12, -84}, to},
        {0x15F330, {to, from, other}, {4, -3, -12, 84}, from},
        {0x15F370, {to, from, other}, {4, -3, -12, -84}, from},
        {0x15F3C0, {to}, {0, 0, 0, 84}, to},
        {0x15F3E0, {to}, {0, 0, 0, 0}, to},
        {0x15F940, {to, half}, {1.5f, 2, 12, 84}, to},
        {0x15F970, {to, half}, {1.5f, 2, 6, 84}, to},
        {0x15F9B0, {to, half}, {1.5f, 2, 6, 42}, to},
        {0x15FA00, {to, from, half}, {1.5f, 2, 6, 84}, from},
        {0x15FA40, {to, from, half}, {1.5f, 2, 6, 42}, from},
        {0x15FA90, {to, from, other, half}, {1, 5.5f, 18, 84}, from},
        {0x15FAF0, {to, from, other, half}, {1, 5.5f, 18, 126}, from},
        {0x15FB60, {to, other}, {12, -84, 25, 84}, to},
        {0x15FBC0, {to, from, other}, {12, -84, 25, 84}, from},
        // by a matrix: as directions, then as points
        {0x160880, {to, from, matrix}, {-4, 3, 12, 84}, from},
        {0x160910, {to, matrix}, {-4, 3, 12, 84}, to},
        {0x1609A0, {to, from, matrix}, {4, -3, 12, 84}, from},
        {0x160A30, {to, matrix}, {4, -3, 12, 84}, to},
        {0x160AC0, {to, from, matrix}, {6, 23, 42, 1}, matrix},
        {0x160B70, {to, matrix}, {6, 23, 42, 1}, to},
        {0x160C20, {to, from, matrix}, {-16, 7, -18, 1}, matrix},
        {0x160CF0, {to, matrix}, {-16, 7, -18, 1}, matrix},
    };
    for (const auto& [function, words, result, returned] : cases) {
        SCOPED_TRACE(testing::Message() << std::hex << function);
        *out = first;
        // The address returned differs between the functions: some give back the target, others
        // the first source or the matrix.
        EXPECT_EQ((Callback<u32(u32, u32, u32, u32)>{function}(words[0], words[1], words[2], words[3])), returned);
        expect_near(out->xyz(), result.xyz());
        EXPECT_EQ(out->w, result.w);
    }
}

TEST_F(MathTest, OriginalCodeChangesMatrices) {
    Mat4 a = identity, b = identity;
    mat4_set_euler_angles(a, 1, 2, 3);
    mat4_set_euler_angles(b, 3, 1, 2);
    a.translation() = {1, 2, 3};
    b.translation() = {6, 5, 4};
    // Forms the expected sums by rows, with the last column included: (1, -1) is the difference
    // and (0.5, 0) is half of the first matrix.
    const auto combine = [&](f32 factor_of_a, f32 factor_of_b) {
        Mat4 sum;
        for (int i = 0; i < 4; ++i) {
            sum.rows[i] = a.rows[i] * factor_of_a + b.rows[i] * factor_of_b;
        }
        return sum;
    };
    const GuestLocal<Mat4> out, first_matrix(a), second_matrix(b);
    const u32 to = out.ptr().address, from = first_matrix.ptr().address, other = second_matrix.ptr().address;
    // The target holds the first matrix before each call, so the two-argument forms must give the
    // same product as those with three.
    const struct {
        u32 function;
        Words arguments;
        Mat4 result;
    } cases[] = {
        {0x012800, {to, other}, b},
        {0x15FDB0, {to, other}, combine(1, 1)},
        {0x15FEB0, {to, other}, combine(1, -1)},
        {0x15FFB0, {to}, {}},
        {0x160050, {to}, identity},
        {0x160240, {to, from, other}, a * b},
        {0x160410, {to, other}, a * b},
        {0x160440, {to, other}, rigid_inverse(b)},
        {0x160580, {to}, rigid_inverse(a)},
        {0x1605B0, {to, from, other}, a * rigid_inverse(b)},
        {0x160830, {to, other}, a * rigid_inverse(b)},
        {0x160DA0, {to, std::bit_cast<u32>(0.5f)}, combine(0.5f, 0)},
    };
    for (const auto& [function, words, result] : cases) {
        SCOPED_TRACE(testing::Message() << std::hex << function);
        *out = a;
        Callback<void(u32, u32, u32)>{function}(words[0], words[1], words[2]);
        expect_near(*out, result);
    }
}

TEST_F(MathTest, OriginalCodeFindsTheTangentBeneathTheOne) {
    const Callback<f64(f32)> tangent{0x159CF0u};
    // The function leaves two values on the floating-point stack, and a normal call takes only the
    // top one, which is 1.
    EXPECT_EQ(tangent(0.5f), 1);
    g_fp_top = 0;
    // The call is made by hand to reach the second value: eight bytes hold the return address and,
    // 4 bytes above it, the argument.
    g_esp -= 8;
    *guest::host<f32>(g_esp + 4) = 0.5f;
    recomp_lookup(0x159CF0)();
    EXPECT_EQ(guest::x87_pop(), 1);
    EXPECT_EQ(guest::x87_pop(), std::tan(0.5));
}

}  // namespace
