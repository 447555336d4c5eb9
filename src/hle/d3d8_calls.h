// The console SDK's Direct3D 8, as the title calls it. src/hle/d3d8 turns its states into those of the renderer.
//
// States, transforms and bindings take effect with the next draw. Calls may come from any thread, one draws at a time.
#pragma once

#include "hle/d3d8/graphics_records.h"

namespace hle {

using GraphicsMaterial = nv2a::Material;
using GraphicsLight = nv2a::Light;

// ---- Device ----

/// Creates the Direct3D object; returns 0 on failure.
Ptr<void> d3d_object_create(u32 version);

/// Writes the device capabilities; the title does not use them.
s32 d3d_get_capabilities(u32 adapter, u32 device_type, Ptr<u32> capabilities);

/// Returns a negative status when the multisample type is not supported for the format.
s32 d3d_multisample_check(u32 adapter, u32 device_type, u32 format, u32 windowed, u32 multisample_type);

/// Does nothing: commands do not go through a buffer of the title.
void d3d_set_push_buffer_size(u32 size, u32 part_size);

/// Opens the renderer, makes back buffer and depth surface, gives all states their first values and returns 0.
s32 d3d_create_device(u32 adapter, u32 device_type, u32 window, u32 behaviour, const PresentationParameters& parameters,
                      Ptr<void>& device_out);

/// Writes the display mode: width, height, 60, 0 and 30.
void d3d_get_display_mode(DisplayMode& mode);

/// Sets the display's gamma ramp.
void d3d_set_gamma_ramp(u32 flags, const GraphicsGammaRamp& ramp);

/// Presents the back buffer and paces the frame.
u32 d3d_present(u32 unused);

/// Has a guest function called at each vertical blank, on the kernel's timer thread.
void d3d_set_vblank_callback(Callback<void()> callback);

/// Waits for the next vertical blank.
void d3d_vblank_wait();

/// A wait of the movie and message screens that returns 1 at once.
u32 d3d_wait_is_over();

/// Does nothing and returns 0; the renderer layer passes 0.
u32 d3d_ignore_value(u32 value);

/// Returns the number of a fence behind all work so far.
u32 d3d_fence_insert();

/// Returns non-zero while the graphics card has not passed the fence.
u32 d3d_fence_is_pending(u32 fence);

/// Returns when the graphics card has passed the fence.
void d3d_fence_wait(u32 fence);

// ---- Targets ----

/// Returns a back-buffer surface with a reference added.
Ptr<SurfaceHeader> d3d_get_back_buffer(u32 index);

/// Returns the surface that is drawn into, with a reference added.
Ptr<SurfaceHeader> d3d_get_render_target();

/// Returns the current depth surface with a reference added, or 0.
Ptr<SurfaceHeader> d3d_get_depth_surface();

/// Draws into the given surfaces from now on, all over; without a colour surface the one before stays.
void d3d_set_render_target(Ptr<SurfaceHeader> colour, Ptr<SurfaceHeader> depth);

void d3d_set_viewport(const GraphicsViewport& viewport);

/// Whether what is drawn keeps its shape, in the middle of a picture that is wider than the title's.
void d3d_keep_shape(bool keeps);

/// Limits drawing to up to eight rectangles, or to what lies outside of them all.
void d3d_set_scissors(u32 count, bool outside, Ptr<GraphicsRectangle> rectangles);

/// Clears the colour (flags 0xF0), depth (1) or stencil (2) of the current render target within the viewport.
void d3d_clear(u32 count, Ptr<GraphicsRectangle> rectangles, u32 flags, u32 colour, f32 z, u32 stencil);

/// Sets how d3d_copy_rects joins texels; only plain copies exist here.
void d3d_set_copy_rects_state(Ptr<CopyState> copy_state, Ptr<void> raster_state);

/// Copies rectangles from one surface to another; missing points are the rectangles' own places.
void d3d_copy_rects(Ptr<SurfaceHeader> source, Ptr<GraphicsRectangle> rectangles, u32 count,
                    Ptr<SurfaceHeader> destination, Ptr<GraphicsPoint> points);

// ---- States ----

/// Sets a render state from 136 to 165, in the title's state word too. The title's own code has a function for each.
void d3d_set_render_state(u32 state, u32 value);

/// Sets a word of the graphics chip and returns 0. The lower bits of `method` are its address; the title writes its own
/// state word.
u32 d3d_set_simple_render_state(u32 method, u32 value);

/// Sets the states 28 to 30 of a texture stage: coordinates, border colour and colour key.
void d3d_set_texture_state_28(u32 stage, u32 value);
void d3d_set_texture_state_29(u32 stage, u32 value);
void d3d_set_texture_state_30(u32 stage, u32 value);

/// Sets one of the bump-environment states 22 to 27 of a stage.
void d3d_set_bump_state(u32 stage, u32 state, u32 value);

/// Sets one of the transforms 0 to 9 and ignores other types.
void d3d_set_transform(u32 type, const Mat4& matrix);
void d3d_get_transform(u32 type, Mat4& out);

void d3d_set_material(const GraphicsMaterial& material);

/// Lights are numbered from 0 to 7.
void d3d_set_light(u32 index, const GraphicsLight& light);
void d3d_enable_light(u32 index, u32 on);

/// Binds a texture to a stage, or none for 0. What is bound lives on after its last release.
void d3d_set_texture(u32 stage, Ptr<TextureHeader> texture);

/// Sets the palette that a stage uses for textures of palette indices.
void d3d_set_palette(u32 stage, Ptr<GraphicsResource> palette);

/// Makes a pixel shader from its definition, writes its handle and returns 0.
s32 d3d_create_pixel_shader(const nv2a::PixelShaderDefinition& definition, u32& handle);

/// Selects a pixel shader, or for 0 the texture stages.
void d3d_set_pixel_shader(u32 handle);

/// Sets constants of pixel shaders, 16 at most.
void d3d_set_pixel_shader_constants(u32 first, Ptr<nv2a::Colour> values, u32 count);

// ---- Draws ----

/// Binds a vertex buffer to a stream; vertices come from stream 0.
void d3d_set_stream_source(u32 stream, Ptr<GraphicsResource> buffer, u32 stride);

/// Selects a fixed-function vertex format. There are no vertex programs.
void d3d_set_vertex_shader(u32 format);

// Primitive types are those of nv2a::Primitive; all counts are of vertices.

void d3d_draw_vertices(u32 primitive_type, u32 start, u32 count);
void d3d_draw_indexed_vertices(u32 primitive_type, u32 index_count, Ptr<u16> indices);

/// Draws vertices that lie in the caller's memory.
void d3d_draw_vertices_from_memory(u32 primitive_type, u32 count, Ptr<void> vertices, u32 stride);

/// The same for some of them. Nobody has to wait before these vertices change again, so C++ code draws with it what is
/// new in each frame.
void d3d_draw_indexed_vertices_from_memory(u32 primitive_type, u32 index_count, Ptr<u16> indices, u32 vertex_count,
                                           Ptr<void> vertices, u32 stride);

// ---- Resources ----

/// Creates a texture: resource type 3 flat, 4 with depth, 5 a cube. 0 levels are all down to 1 x 1.
Ptr<TextureHeader> d3d_texture_create(u32 width, u32 height, u32 depth, u32 levels, u32 usage, u32 format,
                                      u32 resource_type);
u32 d3d_texture_get_level_count(Ptr<TextureHeader> texture);
void d3d_texture_describe_level(Ptr<TextureHeader> texture, u32 level, SurfaceDescription& description);

/// Returns the surface of one texture level with a reference added; 0 when there is no such level.
Ptr<SurfaceHeader> d3d_texture_get_surface(Ptr<TextureHeader> texture, u32 level);

/// Creates a surface; returns 0 on failure.
Ptr<SurfaceHeader> d3d_surface_create(u32 width, u32 height, u32 format);
void d3d_surface_get_description(Ptr<SurfaceHeader> surface, SurfaceDescription& description);

/// Gives access to a surface's texels as they lie in memory, from the rectangle's corner on if there is one.
void d3d_surface_lock(Ptr<SurfaceHeader> surface, LockedRectangle& locked, Ptr<GraphicsRectangle> rectangle, u32 flags);

/// Creates a vertex buffer of the given length in bytes; returns 0 on failure.
Ptr<GraphicsResource> d3d_vertex_buffer_create(u32 length);

/// Waits, unless a flag forbids it, until the graphics card no longer uses the buffer and returns its data address;
/// there is no unlock.
Ptr<void> d3d_vertex_buffer_lock(Ptr<GraphicsResource> buffer, u32 flags);

/// Returns the address of a palette's 256 colours A8R8G8B8.
Ptr<u32> d3d_palette_lock(Ptr<GraphicsResource> palette, u32 flags);

/// Drops one reference of a resource, frees what was created here after the last, and returns the count left.
u32 d3d_resource_release(Ptr<GraphicsResource> resource);

/// Stores the data address in a resource header.
void d3d_resource_set_data(Ptr<GraphicsResource> header, Ptr<void> data);

/// Returns when the graphics card no longer uses the resource and guest memory holds what was drawn into it.
void d3d_resource_wait(Ptr<GraphicsResource> resource);

/// Not the console's: tells the renderer that what follows in this frame lies flat over the scene.
void scene_is_drawn();

// ---- Headers and texels made by the title ----

/// Writes the header of a texture with one reference; returns 0.
s32 d3d_texture_set_header(u32 width, u32 height, u32 levels, u32 usage, u32 format, u32 pool,
                           Ptr<TextureHeader> header, u32 data, u32 pitch);

/// Writes a palette header over its 1,024 bytes of memory. Size codes 0 to 3 stand for 256 to 32 colours.
void d3d_palette_set_header(Ptr<GraphicsResource> header, u32 size_code, Ptr<void> memory);

/// Tells whether texels of this format lie swizzled in memory, so that rows must be converted.
bool d3dx_format_needs_conversion(u32 format);

/// Returns the size factor that turns a format's texel count into bytes.
u32 d3d_format_get_size_factor(u32 format);

/// Puts rows of texels into the order of a swizzled format.
void d3d_texels_swizzle(Ptr<const void> rows, Ptr<void> texels, u32 width, u32 height, u32 format);

/// Copies a whole surface into another one: a compressed one (format_dxt1), or one that can be drawn into. A negative
/// result is a failure. The source's palette has 256 entries of red, green, blue and alpha.
s32 sdk_surface_convert(Ptr<SurfaceHeader> destination, Ptr<void> destination_palette,
                        Ptr<GraphicsRectangle> destination_rectangle, Ptr<SurfaceHeader> source,
                        Ptr<void> source_palette, Ptr<GraphicsRectangle> source_rectangle, u32 filter, u32 colour_key);

/// The title's own swizzling. Its arguments are not settled: C++ code calls d3d_texels_swizzle.
inline constexpr Original<void(), Stdcall> d3d_pixels_convert{0x001A4BC8};

/// Matrix routine of the graphics library in the building of the texture transforms; its exact work is not settled.
inline constexpr Original<void(Mat4& matrix), Stdcall> d3dx_matrix_texture_step{0x00158EAA};

}  // namespace hle
