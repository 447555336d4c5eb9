// The console SDK's Direct3D 8, as the title calls it.
#pragma once

#include "guest/guest.h"

namespace hle {

/// Matrix routine of the graphics library in the building of the texture transforms; its exact work is not settled.
inline constexpr Original<void(Mat4& matrix), Stdcall> d3dx_matrix_texture_step{0x00158EAA};

/// Sets render state 136, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_136{0x00190720};

/// Mirrors a render state that is one word of the graphics chip into the host state.
inline constexpr Original<void(u32 state_word, u32 value), Registers<ECX, EDX>> d3d_set_simple_render_state{0x00190750};

/// Sets render state 151, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_151{0x00190A50};

/// Sets render state 156, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_156{0x00190A90};

/// Sets render state 138, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_138{0x00190AD0};

/// Sets render state 147, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_147{0x00190B20};

/// Sets render state 146, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_146{0x00190B90};

/// Sets render state 142, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_142{0x00190BD0};

/// Sets render state 148, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_148{0x00190C10};

/// Sets render state 157, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_157{0x00190C70};

/// Sets render state 159, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_159{0x00190CE0};

/// Sets render state 149, the depth bias, with its three offset modes, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_149{0x00190D60};

/// Sets render state 150, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_150{0x00190DE0};

/// Sets render state 139, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_139{0x00190E40};

/// Sets render state 140, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_140{0x00190E90};

/// Sets render state 141, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_141{0x00190EF0};

/// Sets render state 137, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_137{0x00190F70};

/// Sets a stage's texture-coordinate index.
inline constexpr Original<void(u32 stage, u32 value), Stdcall> d3d_set_texture_state_28{0x00190FC0};

/// Sets one of the bump-environment states 22 to 27 of a stage.
inline constexpr Original<void(u32 stage, u32 state, u32 value), Stdcall> d3d_set_bump_state{0x001910D0};

/// Sets texture-stage state 29 of a stage.
inline constexpr Original<void(u32 stage, u32 value), Stdcall> d3d_set_texture_state_29{0x00191140};

/// Sets texture-stage state 30 of a stage.
inline constexpr Original<void(u32 stage, u32 value), Stdcall> d3d_set_texture_state_30{0x00191180};

/// Sets render state 143, the depth-buffer mode, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_143{0x001919A0};

/// Sets render state 144, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_144{0x00191A30};

/// Sets render state 145, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_145{0x00191AC0};

/// Sets render state 160, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_160{0x00191B30};

/// Sets render state 161, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_161{0x00191B60};

/// Sets render state 162, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_162{0x00191BD0};

/// Sets render state 163, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_163{0x00191C40};

/// Sets render state 164, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_164{0x00191C60};

/// Sets render state 165, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_165{0x00191C80};

/// Sets render state 154, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_154{0x00191CA0};

/// Sets render state 155, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_155{0x00191CD0};

/// Sets render state 152, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_152{0x00191D00};

/// Sets render state 153, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_153{0x00191D80};

/// Sets render state 158, in the title's state word and in the host state.
inline constexpr Original<void(u32 value), Stdcall> d3d_set_render_state_158{0x00191DD0};

/// Sets the display's gamma ramp of three 256-byte channel arrays.
inline constexpr Original<void(u32 flags, Ptr<void> ramp)> d3d_set_gamma_ramp{0x00191E40};

/// Sets one of the transforms 0 to 9 and ignores other types.
inline constexpr Original<void(u32 type, const Mat4& matrix), Stdcall> d3d_set_transform{0x00191ED0};

/// Reads the current transform matrix of the given type.
inline constexpr Original<void(u32 type, Mat4& out), Stdcall> d3d_get_transform{0x00191FF0};

/// Takes a 68-byte material record as the device's material.
inline constexpr Original<void(Ptr<void> material), Stdcall> d3d_set_material{0x00192020};

/// Returns when the graphics chip has passed the fence.
inline constexpr Original<void(u32 fence), Stdcall> d3d_fence_wait{0x00192060};

/// Has a guest function called once per vertical blank.
inline constexpr Original<void(AnyCallback callback), Stdcall> d3d_set_vblank_callback{0x00192070};

/// Waits for the next vertical blank or for the frame pacing of the host.
inline constexpr Original<void(), Stdcall> d3d_vblank_wait{0x00192090};

/// Inserts a fence and returns its number.
inline constexpr Original<u32(), Stdcall> d3d_fence_insert{0x00192170};

/// Writes the display mode: width, height, 60, 0 and 30.
inline constexpr Original<void(Ptr<void> mode), Stdcall> d3d_get_display_mode{0x00192270};

/// Draws into the given surfaces from now on and takes over their size as viewport.
inline constexpr Original<void(Ptr<void> colour, Ptr<void> depth), Stdcall> d3d_set_render_target{0x00192340};

/// Returns a back-buffer surface with a reference added.
inline constexpr Original<Ptr<void>(u32 index), Stdcall> d3d_get_back_buffer{0x001925C0};

/// Sets the state used by the following copy between surfaces.
inline constexpr Original<void(Ptr<void> copy_state, Ptr<void> raster_state), Stdcall> d3d_set_copy_rects_state{
    0x001926F0};

/// Copies rectangles from one surface to another.
inline constexpr Original<
    void(Ptr<void> source, Ptr<void> rectangles, u32 count, Ptr<void> destination, Ptr<void> points), Stdcall>
    d3d_copy_rects{0x00192890};

/// Returns the surface that is drawn into, with a reference added.
inline constexpr Original<Ptr<void>(), Stdcall> d3d_get_render_target{0x00192BC0};

/// Returns the current depth surface with a reference added, or 0.
inline constexpr Original<Ptr<void>(), Stdcall> d3d_get_depth_surface{0x00192BE0};

/// Sets the viewport from a record of place, size and depth range.
inline constexpr Original<void(Ptr<void> viewport), Stdcall> d3d_set_viewport{0x00192C00};

/// Takes a 104-byte light record as the light of that index.
inline constexpr Original<void(u32 index, Ptr<void> light), Stdcall> d3d_set_light{0x00192E30};

/// Switches a light on or off.
inline constexpr Original<void(u32 index, u32 on), Stdcall> d3d_enable_light{0x001930F0};

/// Binds a texture to a stage, or none for 0.
inline constexpr Original<void(u32 stage, Ptr<void> texture), Stdcall> d3d_set_texture{0x00193250};

/// Sets the palette that a stage uses for textures of palette indices.
inline constexpr Original<void(u32 stage, Ptr<void> palette), Stdcall> d3d_set_palette{0x00193400};

/// Limits drawing to up to eight rectangles.
inline constexpr Original<void(u32 count, u32 flag, Ptr<void> rectangles), Stdcall> d3d_set_scissors{0x001935E0};

/// Creates a texture; the title passes 3 as the resource type.
inline constexpr Original<
    Ptr<void>(u32 width, u32 height, u32 depth, u32 levels, u32 usage, u32 format, u32 resource_type), Stdcall>
    d3d_texture_create{0x00193B80};

/// Returns the number of mipmap levels of a texture.
inline constexpr Original<u32(Ptr<void> texture), Stdcall> d3d_texture_get_level_count{0x00193C30};

/// Writes the format, width and height of a texture level.
inline constexpr Original<void(Ptr<void> texture, u32 level, Ptr<void> description), Stdcall>
    d3d_texture_describe_level{0x00193C40};

/// Returns the surface of one texture level with a reference added.
inline constexpr Original<Ptr<void>(Ptr<void> texture, u32 level), Stdcall> d3d_texture_get_surface{0x00193C50};

/// Draws vertices that lie in the caller's memory.
inline constexpr Original<void(u32 primitive_type, u32 count, Ptr<void> vertices, u32 stride), Stdcall>
    d3d_draw_vertices_from_memory{0x00193D30};

/// Draws vertices from the bound streams.
inline constexpr Original<void(u32 primitive_type, u32 start, u32 count), Stdcall> d3d_draw_vertices{0x00193EA0};

/// Draws indexed primitives with the current stream, shader and states.
inline constexpr Original<void(u32 primitive_type, u32 index_count, Ptr<u16> indices), Stdcall>
    d3d_draw_indexed_vertices{0x00193F40};

/// Binds a vertex buffer to a stream.
inline constexpr Original<void(u32 stream, Ptr<void> buffer, u32 stride), Stdcall> d3d_set_stream_source{0x001944D0};

/// Does nothing and returns 0; the renderer layer passes 0.
inline constexpr Original<u32(u32 value), Stdcall> d3d_ignore_value{0x00194660};

/// Selects a vertex shader or a fixed-function vertex format.
inline constexpr Original<void(u32 handle), Stdcall> d3d_set_vertex_shader{0x001948B0};

/// Drops one reference of a Direct3D resource and frees it after the last.
inline constexpr Original<u32(Ptr<void> resource), Stdcall> d3d_resource_release{0x00194BD0};

/// Stores the data address in a Direct3D resource header.
inline constexpr Original<void(Ptr<void> header, Ptr<void> data), Stdcall> d3d_resource_set_data{0x00194CB0};

/// Returns when the graphics chip no longer uses the resource.
inline constexpr Original<void(Ptr<void> resource), Stdcall> d3d_resource_wait{0x00194CE0};

/// Creates a surface; returns 0 on failure.
inline constexpr Original<Ptr<void>(u32 width, u32 height, u32 format), Stdcall> d3d_surface_create{0x00194DF0};

/// Writes the 28-byte description of a surface (width at +20, height at +24).
inline constexpr Original<void(Ptr<void> surface, Ptr<void> description), Stdcall> d3d_surface_get_description{
    0x00194E80};

/// Gives access to a surface's texels; further arguments are not known.
inline constexpr Original<void(Ptr<void> surface), Stdcall> d3d_surface_lock{0x00194EA0};

/// Clears the colour, depth or stencil of the current render target.
inline constexpr Original<void(u32 count, Ptr<void> rectangles, u32 flags, u32 colour, f32 z, u32 stencil), Stdcall>
    d3d_clear{0x00194EC0};

/// Makes a pixel shader from a 240-byte definition and writes its handle.
inline constexpr Original<void(Ptr<void> definition, u32& handle), Stdcall> d3d_create_pixel_shader{0x001952B0};

/// Selects a pixel shader, or none for 0.
inline constexpr Original<void(u32 handle), Stdcall> d3d_set_pixel_shader{0x00195300};

/// Sets constants of the pixel shader.
inline constexpr Original<void(u32 first, Ptr<void> values, u32 count), Stdcall> d3d_set_pixel_shader_constants{
    0x00195500};

/// Returns non-zero while the graphics chip has not passed the fence.
inline constexpr Original<u32(u32 fence), Stdcall> d3d_fence_is_pending{0x00195B90};

/// Creates a vertex buffer of the given length in bytes; returns 0 on failure.
inline constexpr Original<Ptr<void>(u32 length), Stdcall> d3d_vertex_buffer_create{0x00197B70};

/// Waits until the graphics chip no longer uses the vertex buffer and returns its data address; there is no unlock.
inline constexpr Original<Ptr<void>(Ptr<void> buffer, u32 flags), Stdcall> d3d_vertex_buffer_lock{0x00197BC0};

/// Returns the address of a palette's 256 colours.
inline constexpr Original<Ptr<void>(Ptr<void> palette, u32 flags), Stdcall> d3d_palette_lock{0x00197C10};

/// Creates the Direct3D object; returns 0 on failure.
inline constexpr Original<Ptr<void>(u32 version), Stdcall> d3d_object_create{0x0019D780};

/// Writes the device capabilities; the title does not use them.
inline constexpr Original<s32(u32 adapter, u32 device_type, Ptr<void> capabilities), Stdcall> d3d_get_capabilities{
    0x0019D790};

/// Returns a negative status when the multisample type is not supported for the format.
inline constexpr Original<s32(u32 adapter, u32 device_type, u32 format, u32 windowed, u32 multisample_type), Stdcall>
    d3d_multisample_check{0x0019D7C0};

/// Sets the push-buffer size before the device is created; the title passes 0x20000 second.
inline constexpr Original<void(u32 size, u32 part_size), Stdcall> d3d_set_push_buffer_size{0x0019D840};

/// Creates the device from the presentation parameters and returns 0.
inline constexpr Original<
    s32(u32 adapter, u32 device_type, u32 window, u32 behaviour, Ptr<void> parameters, u32& device), Stdcall>
    d3d_create_device{0x0019D860};

/// A wait of the movie and message screens that returns 1 at once.
inline constexpr Original<u32(), Stdcall> d3d_wait_is_over{0x0019D910};

/// Presents the back buffer and paces the frame.
inline constexpr Original<u32(u32 unused), Stdcall> d3d_present{0x0019E390};

/// Tells whether texels of this format must be converted into the surface's own layout.
inline constexpr Original<bool(u32 format), Stdcall> d3dx_format_needs_conversion{0x001A4312};

/// Returns the size factor that turns a format's texel count into bytes.
inline constexpr Original<u32(u32 format), Stdcall> d3d_format_get_size_factor{0x001A4356};

/// Converts and swizzles pixels for a texture level; its arguments are a guess.
inline constexpr Original<s32(Ptr<void> destination, Ptr<void> source, u32 width, u32 height), Stdcall>
    d3d_pixels_convert{0x001A4BC8};

/// Writes a Direct3D texture header.
inline constexpr Original<s32(u32 width, u32 height, u32 levels, u32 usage, u32 format, u32 pool, Ptr<void> header,
                              u32 unused_1, u32 unused_2),
                          Stdcall>
    d3d_texture_set_header{0x001A5C4A};

/// Writes a Direct3D palette header over its 1,024 bytes of memory.
inline constexpr Original<void(Ptr<void> header, u32 size_code, Ptr<void> memory), Stdcall> d3d_palette_set_header{
    0x001A5C74};

}  // namespace hle
