// Plays the movies and still screens that the player sees before the main menu.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"

namespace title {

namespace OpeningSteps {
enum OpeningStep : u32 {
    first_movie = 0,
    second_movie = 1,
    still_picture = 2,
    language = 3,
    title_picture = 4,
};
}  // namespace OpeningSteps
using OpeningSteps::OpeningStep;

inline constexpr Ptr<u32> opening_was_shown{0x21BF58};  // 1: after a game the opening begins with its title picture
inline constexpr Ptr<OpeningStep> opening_step{0x357AB8};
inline constexpr Ptr<Ptr<TextureRecord>> still_texture{0x357ABC};  // data of still_picture
inline constexpr Ptr<Ptr<ResourceRecord>> title_picture{0x357AC0};
inline constexpr Ptr<Ptr<ResourceRecord>> still_picture{0x357AC8};
inline constexpr Ptr<Ptr<TextureRecord>> title_texture{0x357ACC};  // data of title_picture; null while it is loading

/// Movie callback that returns true when one of four buttons skips the movie.
bool opening_sequence_test_skip();

/// Loads the texts, font and still pictures of the opening sequence and chooses its first step.
void opening_sequence_enter();

/// Releases what the opening sequence loaded.
void opening_sequence_exit();

/// Frame routine of the single-movie state: plays the movie of the current language and then asks for the frontend.
void opening_sequence_update_movie();
inline constexpr Unhooked<void()> opening_sequence_update_movie_unhooked{0x00151840};

/// Runs the opening sequence: two movies, then two still screens by time, then the next top-level state.
inline constexpr Original<void()> opening_sequence_update{0x00151A10};

/// After the first one nothing follows, after the others the frontend.
inline constexpr Array<const char[20], 11> single_movie_names{0x20E7D0};

/// Chosen by language; all above 10 take the last one.
inline constexpr Array<const char[12], 10> opening_movie_names{0x20E8BC};

inline constexpr Ptr<char> second_opening_movie{0x1FBD48};  // also the movie of page 9
inline constexpr Ptr<char> opening_movie_format{0x20E8AC};  // takes an entry of opening_movie_names

}  // namespace title
