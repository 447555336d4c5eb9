// The file's frame rate alone sets the pace: who comes late gets the picture that is due by then.
#include "video/movie.h"

#include <algorithm>
#include <bit>
#include <cstdio>
#include <cstring>
#include <filesystem>

#include "gpu/picture_file.h"
#include "nv2a/texture_formats.h"

namespace video {

// Decodes a movie one picture after another, copies the latest into a texture and draws that over
// the back buffer. open() has to succeed first, because update() needs the file's frame duration
// and upload() the texture made there. update() lets its clock run and takes pictures from the
// file until the next one lies in the future, then uploads the last of them. render() draws from
// the texture while save_picture() reads the file's own picture, and both do nothing until
// pictures_ is above 0.
bool Movie::open(const std::string& path) {
    std::error_code error;
    if (!std::filesystem::is_regular_file(path, error)) {
        std::fprintf(stderr, "  [VIDEO] File not found: %s\n", path.c_str());
        return false;
    }
    if (const std::string fault = file_.open(path, device_.limits().texture_size); !fault.empty()) {
        std::fprintf(stderr, "  [VIDEO] Failed to open: %s (%s)\n", path.c_str(), fault.c_str());
        return false;
    }
    const platform::MovieFormat& format = file_.format();
    // The sides are rounded up to powers of two: a movie of 640x480 gets a texture of 1024x512 and
    // fills its upper left part. render() has to cut that part out again.
    const d3d8::TextureOptions options{.width = std::bit_ceil(format.width),
                                       .height = std::bit_ceil(format.height),
                                       .format = nv2a::format_lin_a8r8g8b8};
    if (const d3d8::Result result = device_.create_texture(options, texture_); result != d3d8::Result::ok) {
        std::fprintf(stderr, "  [VIDEO] Failed to create texture %ux%u (hr=0x%08X)\n", options.width, options.height,
                     static_cast<u32>(result));
        return false;
    }
    std::fprintf(stderr, "  [VIDEO] Opened: %s (%ux%u, %.1fs, %.1f fps)\n", path.c_str(), format.width, format.height,
                 format.duration, 1 / format.frame_duration);
    return true;
}

bool Movie::update(f64 seconds) {
    // A computer that decodes too slowly shows a slower movie. It would fall behind more and more otherwise.
    constexpr f64 longest_step = 0.25;
    elapsed_ += std::min(seconds, longest_step);
    const u32 before = pictures_;
    // next_picture_ starts at 0, so the first call takes a picture even if no time has passed.
    // With 0.04 s per picture, a first step of 0.1 s takes those due at 0, 0.04 and 0.08, and just
    // the third is uploaded. The loop needs a frame duration above zero.
    for (; elapsed_ >= next_picture_; next_picture_ += file_.format().frame_duration) {
        if (!file_.advance()) {
            return false;
        }
        ++pictures_;
    }
    if (pictures_ != before) {
        upload();
    }
    return true;
}

void Movie::upload() {
    d3d8::Locked locked;
    // Without the lock the texture keeps its older picture and the movie goes on.
    if (texture_->lock({}, locked) != d3d8::Result::ok) {
        return;
    }
    const platform::MovieFormat& format = file_.format();
    const platform::MovieFile::Picture picture = file_.picture();
    // Row by row, because the texture's rows are wider than the picture's and the two pitches can
    // differ. A pixel has 4 bytes.
    for (u32 y = 0; y < format.height; ++y) {
        std::memcpy(locked.data + u64{y} * locked.pitch, picture.pixels + u64{y} * picture.pitch, format.width * 4);
    }
    texture_->unlock({});
}

void Movie::render() {
    if (pictures_ == 0) {
        return;
    }
    const f32 width = static_cast<f32>(device_.width()), height = static_cast<f32>(device_.height());
    // The picture's share of the texture: 640 of 1024 gives 0.625, 480 of 512 gives 0.9375. Going
    // up to 1 would show the unused border.
    const f32 u = static_cast<f32>(file_.format().width) / static_cast<f32>(texture_->options().width);
    const f32 v = static_cast<f32>(file_.format().height) / static_cast<f32>(texture_->options().height);
    // The order is that of a triangle strip: the second triangle reuses the upper right and lower
    // left corners.
    const struct {
        f32 x, y, z, w, u, v;
    } corners[] = {{0, 0, 0, 1, 0, 0}, {width, 0, 0, 1, u, 0}, {0, height, 0, 1, 0, v}, {width, height, 0, 1, u, v}};
    constexpr u32 flat_with_texture = 0x104;  // the corners' format

    device_.set_texture(0, texture_);
    device_.set_render_state(d3d8::render_lighting, false);
    device_.set_render_state(d3d8::render_depth_test, false);
    device_.set_render_state(d3d8::render_blend, false);
    // Both colour and alpha come straight from the texture, and stage 1 is switched off so that
    // nothing is mixed in after that.
    const u32 select = static_cast<u32>(nv2a::TextureOperation::select_argument1);
    device_.set_stage_state(0, d3d8::stage_colour_operation, select);
    device_.set_stage_state(0, d3d8::stage_colour_argument1, nv2a::argument_texture);
    device_.set_stage_state(0, d3d8::stage_alpha_operation, select);
    device_.set_stage_state(0, d3d8::stage_alpha_argument1, nv2a::argument_texture);
    device_.set_stage_state(1, d3d8::stage_colour_operation, static_cast<u32>(nv2a::TextureOperation::disable));
    device_.set_vertex_shader(flat_with_texture);
    device_.draw_from(d3d8::Primitive::triangle_strip, 2, corners, sizeof(corners[0]));
    device_.set_texture(0, nullptr);
}

bool Movie::save_picture(const std::string& path) const {
    if (pictures_ == 0) {
        return false;
    }
    const platform::MovieFormat& format = file_.format();
    const platform::MovieFile::Picture picture = file_.picture();
    if (!gpu::picture_file_write(path, {picture.pixels, format.width, format.height, picture.pitch})) {
        return false;
    }
    std::fprintf(stderr, "  [VIDEO] wrote %s (%ux%u)\n", path.c_str(), format.width, format.height);
    return true;
}

}  // namespace video
