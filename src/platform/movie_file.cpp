// Movies through FFmpeg. Files may be damaged, or made to do harm: they can neither name other files nor keep us
// waiting.
#include "platform/movie_file.h"

#include <chrono>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

namespace platform {

namespace {

using Clock = std::chrono::steady_clock;

constexpr std::chrono::seconds patience{5};  // for one picture, or the start of a file

std::string text_of(int error) {
    char text[AV_ERROR_MAX_STRING_SIZE];
    return av_make_error_string(text, sizeof(text), error);
}

/// Of the first stream with pictures, negative when there is none.
int find_pictures(const AVFormatContext& file) {
    for (u32 i = 0; i < file.nb_streams; ++i) {
        const AVStream& stream = *file.streams[i];
        // An attached picture is a cover, such as music files carry, not a movie.
        if (stream.codecpar->codec_type == AVMEDIA_TYPE_VIDEO && !(stream.disposition & AV_DISPOSITION_ATTACHED_PIC)) {
            return static_cast<int>(i);
        }
    }
    return -1;
}

// Inverts the rate that FFmpeg guesses: 24000/1001 gives 1001/24000, about 0.042 s. An unknown
// rate counts as 0. Whatever lies outside the limits becomes 1/30, not the nearest limit.
f64 frame_duration(AVFormatContext& file, AVStream& stream) {
    constexpr f64 usual = 1.0 / 30, shortest = 1.0 / 1000, longest = 10;
    const AVRational rate = av_guess_frame_rate(&file, &stream, nullptr);
    const f64 duration = rate.num > 0 && rate.den > 0 ? av_q2d(av_inv_q(rate)) : 0;
    return duration >= shortest && duration <= longest ? duration : usual;
}

f64 movie_duration(const AVFormatContext& file) {
    constexpr f64 usual = 60;
    // FFmpeg counts in microseconds: 90500000 gives 90.5 s. An unknown duration is negative there
    // and becomes a minute.
    return file.duration > 0 ? static_cast<f64>(file.duration) / AV_TIME_BASE : usual;
}

}  // namespace

// Owns what FFmpeg allocates for one file. What is opened later starts as null, which FFmpeg's
// freeing functions accept, so the destructor may run after a failure at any step.
struct MovieFile::Decoder {
    ~Decoder() {
        sws_freeContext(converter);
        av_frame_free(&shown);
        av_frame_free(&decoded);
        av_packet_free(&packet);
        avcodec_free_context(&codec);
        avformat_close_input(&file);
    }

    bool is_late() const { return Clock::now() > deadline; }
    std::string open_file(const std::string& path);
    std::string open_codec(AVStream& stream, u32 largest_side);
    bool feed();
    bool convert();

    AVFormatContext* file = nullptr;
    AVCodecContext* codec = nullptr;
    AVPacket* packet = av_packet_alloc();
    AVFrame *decoded = av_frame_alloc(), *shown = av_frame_alloc();
    SwsContext* converter = nullptr;
    int stream = -1;
    Clock::time_point deadline;
};

// Defined here because the unique_ptr needs the complete Decoder to delete it.
MovieFile::MovieFile() = default;
MovieFile::~MovieFile() = default;

// The file comes first, as it chooses the stream that the codec is for. After any fault the
// decoder is gone, and advance returns false.
std::string MovieFile::open(const std::string& path, u32 largest_side) {
    decoder_ = std::make_unique<Decoder>();
    std::string fault = decoder_->open_file(path);
    if (fault.empty()) {
        AVStream& stream = *decoder_->file->streams[decoder_->stream];
        fault = decoder_->open_codec(stream, largest_side);
        format_ = {.width = static_cast<u32>(stream.codecpar->width),
                   .height = static_cast<u32>(stream.codecpar->height),
                   .duration = movie_duration(*decoder_->file),
                   .frame_duration = frame_duration(*decoder_->file, stream)};
    }
    if (!fault.empty()) {
        decoder_.reset();
    }
    return fault;
}

// A codec may want several packets before it gives a picture, so this asks for one and feeds the
// codec until it comes. Errors other than the end are fed past, too, so that a damaged picture
// need not end the movie.
bool MovieFile::advance() {
    if (!decoder_) {
        return false;
    }
    Decoder& decoder = *decoder_;
    decoder.deadline = Clock::now() + patience;
    while (!decoder.is_late()) {
        const int result = avcodec_receive_frame(decoder.codec, decoder.decoded);
        if (result == 0) {
            return decoder.convert();
        }
        if (result == AVERROR_EOF || !decoder.feed()) {
            return false;
        }
    }
    return false;
}

MovieFile::Picture MovieFile::picture() const {
    // Only for use after advance has returned true: before that there may be no decoder, and no
    // pixels have been written.
    return {decoder_->shown->data[0], static_cast<u32>(decoder_->shown->linesize[0])};
}

std::string MovieFile::Decoder::open_file(const std::string& path) {
    deadline = Clock::now() + patience;
    av_log_set_level(AV_LOG_FATAL);  // who opens the file says what is wrong
    file = avformat_alloc_context();
    // Set before the file is opened, so that the deadline holds for opening, too: FFmpeg gives up
    // once this returns nonzero. It keeps the address of the decoder, which therefore must not
    // move.
    file->interrupt_callback = {[](void* decoder) { return int{static_cast<Decoder*>(decoder)->is_late()}; }, this};
    AVDictionary* options = nullptr;
    av_dict_set(&options, "protocol_whitelist", "file", 0);  // playlists could name addresses in the net
    // The prefix keeps a colon in the path from ending a protocol's name. On failure FFmpeg frees
    // the context and sets the pointer to null, so the destructor does not close it again.
    int result = avformat_open_input(&file, ("file:" + path).c_str(), nullptr, &options);
    av_dict_free(&options);
    if (result >= 0) {
        result = avformat_find_stream_info(file, nullptr);
    }
    if (result < 0) {
        return text_of(result);
    }
    stream = find_pictures(*file);
    return stream < 0 ? "it has no pictures" : "";
}

std::string MovieFile::Decoder::open_codec(AVStream& pictures, u32 largest_side) {
    const AVCodecParameters& parameters = *pictures.codecpar;
    const auto is_possible = [largest_side](int side) { return side > 0 && static_cast<u32>(side) <= largest_side; };
    if (!is_possible(parameters.width) || !is_possible(parameters.height)) {
        return "pictures of " + std::to_string(parameters.width) + " x " + std::to_string(parameters.height);
    }
    const AVCodec* const kind = avcodec_find_decoder(parameters.codec_id);
    if (!kind) {
        return std::string("no decoder for ") + avcodec_get_name(parameters.codec_id);
    }
    codec = avcodec_alloc_context3(kind);
    int result = avcodec_parameters_to_context(codec, &parameters);
    // Widened before the product: in 32 bits, 65536 x 65536 would be 0.
    codec->max_pixels = s64{largest_side} * largest_side;  // the size may change later
    codec->thread_count = 0;                               // as many as there are cores
    if (result >= 0) {
        result = avcodec_open2(codec, kind, nullptr);
    }
    if (result < 0) {
        return text_of(result);
    }
    for (u32 i = 0; i < file->nb_streams; ++i) {
        file->streams[i]->discard = static_cast<int>(i) == stream ? AVDISCARD_DEFAULT : AVDISCARD_ALL;
    }
    // As bytes B, G, R, A, which a little-endian machine reads as 0xAARRGGBB. Format and size must
    // be set before the buffer is allocated. Its rows may be padded, hence the pitch in picture.
    shown->format = AV_PIX_FMT_BGRA;
    shown->width = parameters.width;
    shown->height = parameters.height;
    result = av_frame_get_buffer(shown, 0);
    return result < 0 ? text_of(result) : "";
}

/// Gives the codec more of the file, at whose end it hands out what it has kept back.
bool MovieFile::Decoder::feed() {
    const int result = av_read_frame(file, packet);
    if (result < 0) {
        // The null packet tells the codec that no more will come; a failed read ends here as well.
        // A second one is refused, which ends the loop in advance.
        return avcodec_send_packet(codec, nullptr) >= 0;
    }
    if (packet->stream_index == stream) {
        avcodec_send_packet(codec, packet);  // a damaged picture is left out
    }
    // Packets of other streams hold a reference to their data, too, and would leak without this.
    av_packet_unref(packet);
    return true;
}

bool MovieFile::Decoder::convert() {
    const AVPixelFormat format = static_cast<AVPixelFormat>(decoded->format);
    // Gives back the same converter while sizes and format stay, else frees it and makes a new
    // one. Pictures that change their size midway are thus scaled to the size in format().
    converter = sws_getCachedContext(converter, decoded->width, decoded->height, format, shown->width, shown->height,
                                     AV_PIX_FMT_BGRA, SWS_BILINEAR, nullptr, nullptr, nullptr);
    if (!converter) {
        return false;
    }
    constexpr int unchanged = 1 << 16;
    // Set for each picture, as the lookup above does not compare colour spaces. Limited range,
    // with black at 16 and white at 235, is stretched to 0..255. Contrast and saturation are in
    // 16.16 fixed point, where 1 << 16 is 1.
    sws_setColorspaceDetails(converter, sws_getCoefficients(decoded->colorspace),
                             decoded->color_range == AVCOL_RANGE_JPEG, sws_getCoefficients(SWS_CS_DEFAULT), 1, 0,
                             unchanged, unchanged);
    return sws_scale(converter, decoded->data, decoded->linesize, 0, decoded->height, shown->data, shown->linesize) > 0;
}

}  // namespace platform
