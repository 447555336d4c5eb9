// What src/hle/dsound expects in the image: the methods of a sound stream.
#include "sound.h"
#include "title/title_data.h"

TITLE_DATA(0x20F098, SoundStreamMethods,
           {dsound_stream_reference_add, dsound_stream_release, dsound_stream_get_info, dsound_stream_get_status,
            dsound_stream_packet_queue, dsound_stream_end_mark, dsound_stream_flush});
