// The pictures of the health bars, and whether the bars show.
#include "title/hud/health_hud.h"

#include "title/files/file_path.h"
#include "title/hud/bean_counter_texts.h"
#include "title/hud/held_picture.h"

namespace title {

GUEST_FUNCTION(sub_001526D0, health_hud_load)
void health_hud_load() {
    const FileFolder folder(hud_picture_folder);
    held_picture_load(health_frame_picture_name, health_frame_picture, health_frame_texture);
    held_picture_load(health_fill_picture_name, health_fill_picture, health_fill_texture);
    *health_hud_shows = false;
}

GUEST_FUNCTION(sub_00152730, health_hud_release)
void health_hud_release() {
    held_picture_release(health_fill_picture, health_fill_texture);
    held_picture_release(health_frame_picture, health_frame_texture);
}

GUEST_FUNCTION(sub_00152230, health_hud_set_shown)
void health_hud_set_shown(bool shown) {
    *health_hud_shows = shown;
}

}  // namespace title
