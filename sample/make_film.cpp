// Makes a short film: make-film FILE [WIDTH HEIGHT PICTURES_A_SECOND SECONDS]
//
// The sun moves from left to right over the sea, by an eighth of the picture each eighth of the film. In the sea lies
// the picture's number: eight blocks, white for each 1 of it in binary.
#include <cstdint>
#include <cstdio>
#include <cstdlib>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/log.h>
}

namespace {

struct Colour {
    uint8_t y, u, v;
};
// Brightness runs from 16 to 235, and 128 in u and v means no tint, so black and white differ in y
// alone.
constexpr Colour sun{220, 60, 150}, sky{140, 150, 100}, sea{60, 150, 110}, black{16, 128, 128}, white{235, 128, 128};

void require(bool succeeds, const char* what) {
    if (!succeeds) {
        std::fprintf(stderr, "make-film: %s\n", what);
        std::exit(1);
    }
}

// Sees the picture as 8 by 8 cells: sky in rows 0 to 3, sea below. The index must stay under the
// count, which keeps the sun's column within 0 to 7: picture 100 of 250 gives 800 / 250 = 3.
const Colour& colour_at(int eighth_across, int eighth_down, int64_t index, int64_t count) {
    if (eighth_down == 5) {
        // The highest bit stands on the left: picture 5 is white in columns 5 and 7. Only the low
        // eight bits show, so picture 256 looks like picture 0.
        return index >> (7 - eighth_across) & 1 ? white : black;
    }
    return eighth_down >= 4 ? sea : eighth_across == index * 8 / count ? sun : sky;
}

// The u and v planes have half the width and height, so four neighbouring pixels write the same
// place and the last one stays. Rows begin a linesize apart, which may be more than the width.
void paint(AVFrame& picture, int64_t index, int64_t count) {
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            const Colour& colour = colour_at(x * 8 / picture.width, y * 8 / picture.height, index, count);
            picture.data[0][y * picture.linesize[0] + x] = colour.y;
            picture.data[1][y / 2 * picture.linesize[1] + x / 2] = colour.u;
            picture.data[2][y / 2 * picture.linesize[2] + x / 2] = colour.v;
        }
    }
}

}  // namespace

int main(int count, char** arguments) {
    require(count == 2 || count == 6, "make-film FILE [WIDTH HEIGHT PICTURES_A_SECOND SECONDS]");
    av_log_set_level(AV_LOG_ERROR);
    const auto number = [&](int index, int otherwise) {
        return count > index ? std::atoi(arguments[index]) : otherwise;
    };
    const int rate = number(4, 25);
    const int64_t pictures = int64_t{rate} * number(5, 10);

    AVFormatContext* file = nullptr;
    require(avformat_alloc_output_context2(&file, nullptr, "asf", arguments[1]) >= 0, "no such file format");
    AVStream* const stream = avformat_new_stream(file, nullptr);
    const AVCodec* const kind = avcodec_find_encoder(AV_CODEC_ID_WMV2);
    AVCodecContext* const codec = avcodec_alloc_context3(kind);
    codec->width = number(2, 320);
    codec->height = number(3, 240);
    codec->time_base = {1, rate};
    codec->framerate = {rate, 1};
    codec->pix_fmt = AV_PIX_FMT_YUV420P;
    codec->bit_rate = 1'000'000;
    codec->thread_count = 1;
    codec->flags |= AV_CODEC_FLAG_BITEXACT;
    file->flags |= AVFMT_FLAG_BITEXACT;
    require(avcodec_open2(codec, kind, nullptr) >= 0, "pictures of this size or rate cannot be encoded");
    avcodec_parameters_from_context(stream->codecpar, codec);
    stream->time_base = codec->time_base;
    stream->avg_frame_rate = codec->framerate;
    require(avio_open(&file->pb, arguments[1], AVIO_FLAG_WRITE) >= 0, "the file cannot be written");
    require(avformat_write_header(file, nullptr) >= 0, "the file cannot be written");

    AVFrame* const picture = av_frame_alloc();
    picture->format = codec->pix_fmt;
    picture->width = codec->width;
    picture->height = codec->height;
    av_frame_get_buffer(picture, 0);
    AVPacket* const packet = av_packet_alloc();
    for (int64_t i = 0; i <= pictures; ++i) {
        if (i < pictures) {
            // The encoder may still hold the buffer of the picture before; this gives the frame a
            // buffer of its own then, so that painting cannot change what is being encoded.
            av_frame_make_writable(picture);
            paint(*picture, i, pictures);
            picture->pts = i;
        }
        // The extra round after the last picture sends null, which makes the encoder hand out the
        // packets it has kept back.
        require(avcodec_send_frame(codec, i < pictures ? picture : nullptr) >= 0, "a picture cannot be encoded");
        while (avcodec_receive_packet(codec, packet) >= 0) {
            // Writing the header may have changed the stream's time base, so times counted in
            // pictures are converted: at 25 a second, picture 3 becomes 120 in milliseconds.
            av_packet_rescale_ts(packet, codec->time_base, stream->time_base);
            require(av_interleaved_write_frame(file, packet) >= 0, "the file cannot be written");
        }
    }
    // The trailer goes through the open file, so closing comes second; it also writes out what is
    // still buffered and can fail itself.
    require(av_write_trailer(file) >= 0 && avio_closep(&file->pb) >= 0, "the file cannot be written");
}
