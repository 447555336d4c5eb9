// Shows the score and the gauge of the flight minigame and keeps the best score.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace ScoreLayouts {
enum ScoreLayout : s32 {
    two_numbers = 0,  // with bars between them
    score_and_gauge = 1,
};
}  // namespace ScoreLayouts
using ScoreLayouts::ScoreLayout;

/// Loads the pictures of the score panel at level start.
void flight_score_panel_load();

/// Releases the pictures of the score panel at level end.
void flight_score_panel_release();

/// Hides the panel and gives its pictures back.
void flight_score_panel_hide();

/// Draws the panel while the hero flies.
void flight_score_panel_draw();

/// Sets the filling of the gauge, held within 0.0 to 1.0.
void flight_score_panel_set_gauge(f32 fraction);

/// Sets the score and raises the saved best score when it is beaten.
s32 flight_score_panel_set_score(s32 score);

/// Returns the score.
s32 flight_score_panel_get_score();

/// Shows the panel in one of two layouts with a score of 0.
void flight_score_panel_show(s32 layout, u32 value);

inline constexpr Array<Ptr<ResourceRecord>, 10> score_digits{0x342D44};  // pictures of 0 to 9

inline constexpr Ptr<f32> score_gauge{0x342D7C};                 // 0 to 1
inline constexpr Ptr<Ptr<ResourceRecord>> score_gate{0x342D80};  // layout 1 is drawn once it is loaded
inline constexpr Ptr<s32> flight_score{0x342D84};                // that the score panel shows

inline constexpr Array<const Ptr<char>, 10> score_digit_names{0x21AD2C};  // pictures of the digits 0 to 9

/// Pictures of the gauge, from empty to full.
inline constexpr Array<const Ptr<char>, 11> score_gauge_names{0x21AD54};

inline constexpr Text score_gate_name{0x209ED4, "score gate.tga"};
inline constexpr Text score_icon_name{0x209EE8, "score icon.tga"};

}  // namespace title
