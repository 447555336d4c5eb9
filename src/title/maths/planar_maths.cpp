// Angles and vectors on the ground plane.
#include "title/maths/planar_maths.h"

#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"

namespace title {

GUEST_FUNCTION(sub_00056DA0, planar_angle_difference);
// Corrects by one turn at most, so the angles must be less than one and a half turns apart. From 3
// to -3 radians, -6 becomes about 0.28. A difference of exactly half a turn changes its sign.
f64 planar_angle_difference(f32 from, f32 to) {
    f64 difference = f64{to} - from;
    if (difference >= half_turn) {
        difference -= full_turn;
    } else if (difference <= minus_half_turn) {
        difference += full_turn;
    }
    return static_cast<f32>(difference);
}

GUEST_FUNCTION(sub_00057950, planar_normalise);
void planar_normalise(Vec2& vector) {
    if (const f64 length = planar_length(vector); length != 0) {
        vector *= static_cast<f32>(1 / length);
    }
}

GUEST_FUNCTION(sub_000579A0, planar_length);
f64 planar_length(const Vec2& vector) {
    return math_square_root(vector.x * vector.x + vector.y * vector.y);
}

GUEST_FUNCTION(sub_000579E0, planar_rotate);
void planar_rotate(Vec2& vector, f32 angle) {
    // The length is taken before the vector is normalised and multiplied back in at the end. A
    // zero vector stays zero; (2, 0) turned by a quarter gives (0, 2).
    const f64 length = planar_length(vector);
    planar_normalise(vector);
    f32 sine, cosine;
    math_sine_cosine(angle, sine, cosine);
    const f64 x = vector.x, y = vector.y;
    vector = {static_cast<f32>((x * cosine - y * sine) * length), static_cast<f32>((x * sine + y * cosine) * length)};
}

}  // namespace title
