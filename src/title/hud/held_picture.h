// Pictures that a display keeps loaded from the start of a level to its end.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Loads a picture and notes its file and its texture, which is null when there is none.
void held_picture_load(Ptr<char> name, Ptr<Ptr<ResourceRecord>> file, Ptr<Ptr<TextureRecord>> texture);

/// Gives the picture back and forgets it; nothing when there is none.
void held_picture_release(Ptr<Ptr<ResourceRecord>> file, Ptr<Ptr<TextureRecord>> texture);

/// The same for any file whose data was fetched.
void held_file_release(Ptr<Ptr<ResourceRecord>> file);

inline constexpr Text hud_picture_folder{0x1FA8E0, "hud\\"};  // where displays find their pictures

}  // namespace title
