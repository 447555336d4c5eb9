"""Writes sounds as the title's files have them."""
import struct

BLOCK = 64  # frames that are compressed together

STEPS = [7, 8, 9, 10, 11, 12, 13, 14, 16, 17, 19, 21, 23, 25, 28, 31, 34, 37, 41, 45, 50, 55, 60, 66, 73, 80, 88, 97,
         107, 118, 130, 143, 157, 173, 190, 209, 230, 253, 279, 307, 337, 371, 408, 449, 494, 544, 598, 658, 724, 796,
         876, 963, 1060, 1166, 1282, 1411, 1552, 1707, 1878, 2066, 2272, 2499, 2749, 3024, 3327, 3660, 4026, 4428, 4871,
         5358, 5894, 6484, 7132, 7845, 8630, 9493, 10442, 11487, 12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623,
         27086, 29794, 32767]
MOVES = [-1, -1, -1, -1, 2, 4, 6, 8]


def write_sound(path, rate, samples):
    """One channel, as it is."""
    write(path, 1, 1, 16, 2, rate, 2 * rate, struct.pack(f"<{len(samples)}h", *samples))


def write_music(path, rate, samples):
    """The same on both channels, in the console's compressed form. Only whole blocks are kept."""
    size = 72
    write(path, 0x69, 2, 4, size, rate, rate * size // BLOCK, compress(samples))


def compress(samples):
    """Blocks of 64 frames: for each channel its first sample and step, then the codes, eight at a time."""
    blocks, index = [], 30
    for begin in range(0, len(samples) - BLOCK + 1, BLOCK):
        sample, codes = samples[begin], []
        header = struct.pack("<hH", sample, index)
        for wanted in [*samples[begin + 1:begin + BLOCK], samples[begin + BLOCK - 1]]:
            step, difference = STEPS[index], wanted - sample
            code = min(7, abs(difference) * 4 // step)
            size = step // 8 + (step // 4 if code & 1 else 0) + (step // 2 if code & 2 else 0) + (step if code & 4 else 0)
            sample = max(-32768, min(32767, sample + (size if difference >= 0 else -size)))
            index = max(0, min(len(STEPS) - 1, index + MOVES[code]))
            codes.append(code | (8 if difference < 0 else 0))
        words = [bytes(low | high << 4 for low, high in zip(codes[i:i + 8:2], codes[i + 1:i + 8:2]))
                 for i in range(0, BLOCK, 8)]
        blocks.append(2 * header + b"".join(2 * word for word in words))
    return b"".join(blocks)


def write(path, tag, channels, bits, frame_size, rate, bytes_per_second, data):
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_bytes(struct.pack("<4sI4s4sIHHIIHH4sI", b"RIFF", 36 + len(data), b"WAVE", b"fmt ", 16, tag, channels, rate,
                                 bytes_per_second, frame_size, bits, b"data", len(data)) + data)
