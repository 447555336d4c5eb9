// Plays movies through the console's decoder, which also keeps sound and picture together: it has a frame when that is
// due. Each frame is shown while the next one is decoded.
#include "title/cutscenes/movie_player.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <set>
#include <string>
#include <thread>

#include "hle/d3d8/graphics_records.h"
#include "hle/d3d8/state_values.h"
#include "hle/d3d8_calls.h"
#include "hle/dsound/dsound_calls.h"
#include "hle/dsound/sound_records.h"
#include "hle/movie_decoder_calls.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_state.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/files/file_path.h"
#include "title/files/file_stream.h"
#include "title/models/model_mesh.h"
#include "title/sound/sound_voice.h"

namespace title {

namespace {

// Plays one movie from start to end inside a single call. The play function opens a decoder,
// starts the sound and then alternates between two textures, drawing one after the other has been
// filled. Drawing a picture also runs the caller's callback, whose answer can end the movie. The
// flag is_showing ties the parts together: it is cleared before a movie, set with its first
// picture and read by the callback and by the caller of play. If it is still clear afterwards, the
// callback gets one black frame instead.
constexpr u8 render_yuv_textures = 160, render_dithering = 65;

// Owns the decoder handle from opening to closing. Copying is forbidden because a second owner
// would close the same handle again.
class Decoder {
  public:
    explicit Decoder(const std::string& movie) : path(movie) {
        if (hle::xmv_decoder_open(0, GuestText(path), decoder_) < 0) {
            // Null is the only sign of a failed opening: the bool conversion tests it, and the
            // destructor then closes nothing.
            decoder_ = nullptr;
        }
    }
    ~Decoder() {
        if (decoder_) {
            hle::xmv_decoder_close(decoder_);
        }
    }
    Decoder(const Decoder&) = delete;
    Decoder& operator=(const Decoder&) = delete;

    operator Ptr<void>() const { return decoder_; }
    explicit operator bool() const { return static_cast<bool>(decoder_); }

    // Kept so that decode can name the movie when it reports damage.
    const std::string path;

  private:
    Ptr<void> decoder_;
};

/// A texture into which a movie is decoded.
class Frame {
  public:
    Frame(u32 width, u32 height) {
        constexpr u32 flat = 3;
        texture = hle::d3d_texture_create(width, height, 1, 1, 0, nv2a::format_yuy2, flat);
        // Without a texture the surface stays null as well, so show_movie needs to test only the
        // surface.
        surface = texture ? hle::d3d_texture_get_surface(texture, 0) : nullptr;
    }
    ~Frame() {
        if (surface) {
            // The surface came with a reference of its own, so it is released in addition to the
            // texture.
            hle::d3d_resource_release(surface.as<hle::GraphicsResource>());
        }
        if (texture) {
            hle::d3d_resource_release(texture.as<hle::GraphicsResource>());
        }
    }
    Frame(const Frame&) = delete;
    Frame& operator=(const Frame&) = delete;

    Ptr<hle::TextureHeader> texture;
    Ptr<hle::SurfaceHeader> surface;
};

/// Movies lie on the disc with an ending of their own.
std::string file_of_movie(Ptr<char> name) {
    const std::string path = disc_path_of(name);
    const std::size_t ending = path.find('.');
    // Everything from the first dot on is replaced, so "intro.abc" becomes "intro.xmv". A path
    // without a dot stays as it is.
    return ending == std::string::npos ? path : path.substr(0, ending) + Text{0x20F424, ".xmv"}.get();
}

/// Lets the movie's sound be heard. Returns false when a track cannot be played.
bool begin_sound(Ptr<void> decoder, u32 track_count, s32 mode) {
    constexpr u32 many_tracks = 3;
    // Too few tracks are no error: with mode -1 and two tracks the movie plays silently, while
    // mode 0 would play the first of them.
    if (track_count == 0 || (mode < 0 && track_count < many_tracks)) {
        return true;
    }
    if (mode >= 0) {
        hle::xmv_track_prepare(decoder, 0, 0, 0);
        // The null format makes the routing ask the movie for its channel count.
        movie_player_route_single_track(0, nullptr, decoder);
    } else {
        // All three tracks are prepared before the first is routed. If one fails, play shows no
        // picture and the caller falls back to the black frame.
        for (u32 track = 0; track < many_tracks; ++track) {
            if (hle::xmv_track_prepare(decoder, track, 0, 0) < 0) {
                return false;
            }
        }
        for (u32 track = 0; track < many_tracks; ++track) {
            movie_player_route_track(track, track, decoder);
        }
    }
    hle::xmv_decoder_set_value(decoder, 0);
    return true;
}

// Uses up the caller's reference to the stream, so the caller must not touch the stream
// afterwards.
void route(Ptr<void> stream, Ptr<hle::MixBins> speakers) {
    hle::dsound_stream_set_volume(stream, *movie_volume);
    hle::dsound_stream_set_mix_bins(stream, speakers);
    hle::dsound_stream_release(stream);
}

/// Decodes the next frame when it is due. Returns false when the movie is damaged, as is one that brings no frame any
/// more.
bool decode(const Decoder& decoder, const Frame& frame, u32& status) {
    using Clock = std::chrono::steady_clock;
    constexpr Clock::duration longest_wait = std::chrono::seconds(5);
    // Caps what one pass adds to the waiting time. A pass that hangs for ten seconds counts as 100
    // ms, so the limit of five seconds is passed only after more than 50 such passes.
    constexpr Clock::duration longest_step = std::chrono::milliseconds(100);  // or the disk was asleep, or far away
    constexpr Clock::duration short_step = std::chrono::microseconds(50), pause = 4 * short_step;
    Clock::duration waited{};
    hle::LockedRectangle texels;  // waits until the frame that was here has been drawn
    hle::d3d_surface_lock(frame.surface, texels, nullptr, 0);
    status = hle::MovieStatuses::nothing_due;
    while (status == hle::MovieStatuses::nothing_due) {
        const Clock::time_point begin = Clock::now();
        // This loop holds the thread until a frame is due, so the sound callbacks are run on each
        // pass.
        hle::dsound_callbacks_run();
        const auto result = hle::xmv_decoder_frame_step(decoder, frame.surface, status, 0);
        // A step that returns within 50 microseconds without a frame had nothing to do, so the
        // thread sleeps for 200. A longer step has done work and is followed by the next at once.
        if (status == hle::MovieStatuses::nothing_due && Clock::now() - begin < short_step) {
            std::this_thread::sleep_for(pause);  // or the menus alone would keep a core of the PC busy
        }
        waited += std::min(Clock::now() - begin, longest_step);
        if (result < 0 || waited > longest_wait) {
            std::fprintf(stderr, "[XMV] %s is damaged: result %08X, status %u\n", decoder.path.c_str(),
                         static_cast<u32>(result), status);
            return false;
        }
    }
    return true;
}

// Set just before the first picture is drawn, so the callback already sees true in that picture.
bool is_showing = false;

/// Once for each movie, since menus ask for theirs again and again.
void log_missing(const char* path) {
    static std::string logged;
    if (logged != path) {
        logged = path;
        std::fprintf(stderr, "[XMV] there is no movie %s\n", path);
    }
}

void show_movie(const Decoder& decoder, const hle::MovieInformation& movie, Callback<bool()> callback) {
    const Frame frames[2] = {{movie.width, movie.height}, {movie.width, movie.height}};
    const Frame *next = &frames[0], *shown = nullptr;
    // Leaves is_showing clear, so play treats the movie as one without a picture.
    if (!frames[0].surface || !frames[1].surface) {
        return;
    }
    // Draws the previous picture, if there is one. In the first pass there is none, so it returns
    // false and the callback is not asked.
    const auto show = [&](Callback<bool()> is_skipped) {
        is_showing |= shown != nullptr;
        return shown && movie_player_show_frame(movie.width, movie.height, shown->texture, is_skipped);
    };
    u32 status = 0;
    do {
        // Decoding comes first, so the picture on screen stays until its successor is ready. A
        // wish to stop is ignored once the last frame has been decoded, and that frame is still
        // shown below.
        if (!decode(decoder, *next, status) || (show(callback) && status != hle::MovieStatuses::last_frame)) {
            return;
        }
        // The texture just filled becomes the one to show, and the other is filled next. After
        // pass one, frames[0] is shown while frames[1] is decoded; after pass two it is the
        // reverse.
        shown = std::exchange(next, next == &frames[0] ? &frames[1] : &frames[0]);
    } while (status != hle::MovieStatuses::last_frame && status != hle::MovieStatuses::ended);
    // The loop shows each picture one pass late, so the last one is still waiting here. A movie of
    // a single frame is shown only by this call.
    if (status == hle::MovieStatuses::last_frame) {
        show(nullptr);
    }
}

void play(Ptr<char> path, s32 mode, Callback<bool()> callback) {
    static std::set<std::string> without_picture;  // waiting for their first one again would stop the menus each time
    const std::string file = file_of_movie(path);
    // Returning here leaves is_showing clear, so the callback still gets its black frame.
    if (!*path || without_picture.contains(file)) {
        return;
    }
    // Closed on every way out, after show_movie has released its textures.
    const Decoder decoder(file);
    if (!decoder) {
        log_missing(path.get());
        return;
    }
    hle::MovieInformation movie{};
    hle::xmv_decoder_get_information(decoder, movie);
    if (begin_sound(decoder, movie.track_count, mode)) {
        render_state_set(true, render_dithering);
        show_movie(decoder, movie, callback);
        // Reached only if the sound could begin. A movie refused because of a track is not
        // remembered and is tried again next time.
        if (!is_showing) {
            std::fprintf(stderr, "[XMV] %s shows no picture, and is left out\n", path.get());
            without_picture.insert(file);
        }
    }
}

}  // namespace

void movie_player_play_unhooked(Ptr<char> path, u32, s32 mode, Callback<bool()> callback) {
    is_showing = false;
    play(path, mode, callback);
    if (!is_showing) {
        movie_player_do_without(callback);
    }
    is_showing = false;
}

void movie_player_do_without(Callback<bool()> callback) {
    if (callback) {
        constexpr Vec4 black{0, 0, 0, 1};
        render_frame_begin(&black, nullptr);
        // The answer is dropped, since there is no movie to stop.
        callback();
        render_frame_end();
    }
}

bool movie_player_is_showing() {
    return is_showing;
}

constexpr Ptr<hle::MixBins> movie_track_speakers{0x21CC38};  // points to the entries of one track at a time
constexpr Array<hle::MixBin, 6> movie_track_bins{0x21CC40};  // two for each of three tracks

GUEST_REGISTERS(sub_00164060, movie_player_route_track, EAX, ECX, EDI);
void movie_player_route_track(u32 track, u32, Ptr<void> decoder) {
    Ptr<void> stream;
    hle::xmv_track_get_stream(decoder, track, stream);
    if (stream) {
        // Track 1 takes entries 2 and 3. The track must be below 3, or the pointer leaves the six
        // entries.
        movie_track_speakers->bins = movie_track_bins + 2 * track;
        route(stream, movie_track_speakers);
    }
}

constexpr Array<hle::MixBin, 3> movie_bins{0x21CC78};  // the first is bin 2 for one channel and bin 0 for two
constexpr Ptr<hle::MixBins> movie_speakers{0x21CC70};  // of a movie with one track

GUEST_REGISTERS(sub_001640D0, movie_player_route_single_track, EAX, EBX, EDI);
void movie_player_route_single_track(u32 track, Ptr<u32> format, Ptr<void> decoder) {
    hle::MovieInformation movie{};
    hle::xmv_decoder_get_information(decoder, movie);
    // A track the movie lacks becomes the first one: 3 of 2 tracks gives 0. Without tracks the
    // stream stays null and nothing is routed.
    track = track < movie.track_count ? track : 0;
    Ptr<void> stream;
    if (movie.track_count) {
        hle::xmv_track_get_stream(decoder, track, stream);
    }
    if (!stream) {
        return;
    }
    hle::MovieTrackInformation information{};
    hle::xmv_track_get_information(decoder, track, information);
    const bool is_mono = (format ? format[2] : information.channel_count) == 1;
    constexpr u32 front_left = 0, centre = 2;
    movie_bins[0].bin = is_mono ? centre : front_left;
    movie_bins[2].level = 0;
    movie_speakers->count = is_mono ? 1 : 2;
    route(stream, movie_speakers);
}

GUEST_REGISTERS(sub_00164190, movie_player_show_frame, EAX, ECX);
bool movie_player_show_frame(u32 width, u32 height, Ptr<hle::TextureHeader> texture, Callback<bool()> callback) {
    render_frame_begin(nullptr, nullptr);
    render_use_whole_viewport();
    render_reset_draw_state();
    // Ties drawing to the screen's refresh, so at most one picture is drawn for each.
    hle::d3d_vblank_wait();

    constexpr u32 clamp_both = 3;
    render_state_cache_bind_texture(texture, 0, clamp_both);
    const struct {
        hle::StageState state;
        u32 stage, value;
    } stage_states[] = {
        {hle::stage_colour_argument1, 0, hle::argument_texture},
        {hle::stage_colour_argument2, 0, 0},
        {hle::stage_colour_operation, 0, hle::operation_takes_first},
        {hle::stage_colour_operation, 1, hle::operation_ends_stages},
        {hle::stage_alpha_argument1, 0, hle::argument_texture},
        {hle::stage_alpha_argument2, 0, 0},
        {hle::stage_alpha_operation, 0, hle::operation_takes_first},
        {hle::stage_alpha_operation, 1, hle::operation_ends_stages},
    };
    for (const auto& [state, stage, value] : stage_states) {
        render_set_stage_state(state, stage, value);
    }
    render_state_set(true, render_yuv_textures);
    render_state_set(hle::blend_in_full, hle::render_blend_source);
    render_state_set(hle::blend_nothing, hle::render_blend_target);
    render_state_set(false, hle::render_depth_write);
    // The picture ignores the depth already there and, with depth writing off, leaves it as it
    // was.
    render_state_set(hle::depth_passes_always, hle::render_depth_function);
    render_state_set(false, hle::render_blend);
    render_state_set(false, hle::render_alpha_test);
    render_state_set(0, hle::render_culling);

    const Vec2 first{0, 0}, last{static_cast<f32>(width), static_cast<f32>(height)};  // in texels
    // A movie of 320 by 240 is read from (0, 0) to (320, 240) and stretched over 640 by 480.
    screen_box_draw(0, 0, 640, 480, &first, &last, nullptr, 1);
    // Must be off before the callback runs, or what it draws would have its textures read as YUV
    // too.
    render_state_set(false, render_yuv_textures);
    // Called before the frame ends, so that whatever it draws lies over the picture. Without a
    // callback the movie is never stopped here.
    const bool stops = callback && callback();
    render_frame_end();
    return stops;
}

}  // namespace title
