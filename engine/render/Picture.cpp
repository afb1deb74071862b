/*
 * Converts between PNG files and RGBA bytes, and keeps pictures as OpenGL textures, optionally
 * with a framebuffer to draw into. OpenGL names count only for the run of the graphics device in
 * which they were made, so each picture remembers its run and Usable compares it with the current
 * one. Update and Target give the contents a new id through MarkChanged; whoever draws into a
 * target must do the same. Without an open device, pictures keep just their size.
 */
#include "engine/render/Picture.h"

#include "engine/core/Error.h"
#include "engine/render/GraphicsDevice.h"

#include <epoxy/gl.h>
#include <png.h>

namespace engine {

glm::u8vec4 Pixels::At(int x, int y) const {
    // In a picture 10 pixels wide, (3, 2) starts at byte 92. A position past the end throws, but
    // an x beyond the width silently reads from the next row, so callers must keep x in range.
    const uint8_t* at = &bytes.at(4 * (size_t(y) * size_t(size.x) + size_t(x)));
    return {at[0], at[1], at[2], at[3]};
}

Pixels Pixels::FromPng(std::string_view file) {
    png_image image = {};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size()))
        throw Error("the file is no PNG: {}", image.message);
    // Checked before the pixels are allocated, so that a small file can't demand huge amounts of
    // memory. Leaving early requires png_image_free, which png_image_finish_read otherwise takes
    // care of.
    if (image.width > 16384 || image.height > 16384) {
        png_image_free(&image);
        throw Error("a PNG of {} x {} is too large", image.width, image.height);
    }
    // libpng converts other pixel formats to this one, so the rest of the code deals with four
    // bytes per pixel.
    image.format = PNG_FORMAT_RGBA;
    Pixels pixels{{image.width, image.height}, std::vector<uint8_t>(PNG_IMAGE_SIZE(image))};
    if (!png_image_finish_read(&image, nullptr, pixels.bytes.data(), 0, nullptr))
        throw Error("broken PNG: {}", image.message);
    return pixels;
}

std::string Pixels::ToPng() const {
    png_image image = {};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(size.x);
    image.height = png_uint_32(size.y);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    png_alloc_size_t length = 0;
    std::string file;
    // The first call has no memory to write to and just determines the length. If it fails, `file`
    // stays empty, which the next condition treats as an error.
    if (png_image_write_to_memory(&image, nullptr, &length, 0, bytes.data(), 0, nullptr)) file.resize(length);
    if (file.empty() || !png_image_write_to_memory(&image, file.data(), &length, 0, bytes.data(), 0, nullptr))
        throw Error("PNG could not be written: {}", image.message);
    // The second call stores the number of bytes actually written in `length`.
    file.resize(length);
    return file;
}

Picture::Picture(const Pixels& pixels) { Update(pixels); }

bool Picture::Usable() const { return texture_ && run_ == GraphicsDevice::RunNumber(); }

uint64_t Picture::MarkChanged() const { return contentsId_ = GraphicsDevice::NewContentsId(); }

// Allocates the bound texture. Its contents are undefined if `bytes` is null.
static void CreateStorage(glm::ivec2 size, const uint8_t* bytes) {
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, bytes);
    // The texture has no mipmaps, which the default filter would need.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

void Picture::Update(const Pixels& pixels) {
    bool sameSize = size_ == pixels.size;
    size_ = pixels.size;
    // The pixels aren't kept, so a picture made without a device needs another Update once one is
    // open.
    if (!GraphicsDevice::IsOpen()) return;
    MarkChanged();
    // Names from an earlier run are overwritten, not deleted, because they mean nothing to the
    // current device. The new texture has no storage yet, so the shortcut for equal sizes must not
    // apply.
    if (!Usable()) {
        run_ = GraphicsDevice::RunNumber();
        glGenTextures(1, &texture_);
        sameSize = false;
    }
    glBindTexture(GL_TEXTURE_2D, texture_);
    if (sameSize) {
        // Reuses the existing storage. `bytes` must hold four bytes for each pixel, since OpenGL
        // doesn't know its length.
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, size_.x, size_.y, GL_RGBA, GL_UNSIGNED_BYTE,
                        pixels.bytes.data());
        return;
    }
    CreateStorage(size_, pixels.bytes.data());
}

// Leaves the new framebuffer bound.
std::shared_ptr<Picture> Picture::Target(glm::ivec2 size) {
    std::shared_ptr<Picture> target(new Picture);
    target->size_ = size;
    if (!GraphicsDevice::IsOpen()) return target;
    target->run_ = GraphicsDevice::RunNumber();
    target->MarkChanged();
    glGenTextures(1, &target->texture_);
    glBindTexture(GL_TEXTURE_2D, target->texture_);
    CreateStorage(size, nullptr);
    glGenFramebuffers(1, &target->framebuffer_);
    glBindFramebuffer(GL_FRAMEBUFFER, target->framebuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target->texture_, 0);
    // If this throws, the destructor of `target` deletes the texture and framebuffer, since `run_`
    // is already set.
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        throw Error("a render target can't have the size {} x {}", size.x, size.y);
    // Let the graphics card clear the texture. Uploading empty pixels takes long for large pictures.
    const std::array<float, 4> transparent = {};
    // An active scissor rectangle would restrict the clearing to a part of the picture. The test
    // stays disabled afterwards.
    glDisable(GL_SCISSOR_TEST);
    glClearBufferfv(GL_COLOR, 0, transparent.data());
    return target;
}

void Picture::AddDepth() const {
    // Does nothing for pictures that aren't render targets. Otherwise the new depths are undefined
    // until they are cleared.
    if (depth_ || !framebuffer_) return;
    glGenRenderbuffers(1, &depth_);
    glBindRenderbuffer(GL_RENDERBUFFER, depth_);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, size_.x, size_.y);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth_);
}

Picture::~Picture() {
    // After the device was reopened, the same numbers may belong to other objects, which must not
    // be deleted here.
    if (!Usable()) return;
    glDeleteTextures(1, &texture_);
    if (framebuffer_) glDeleteFramebuffers(1, &framebuffer_);
    if (depth_) glDeleteRenderbuffers(1, &depth_);
}

Pixels Picture::Read() const {
    if (!framebuffer_ || !Usable()) throw Error("only the pixels of a render target can be read");
    // A camera may draw into this picture. Screen() makes sure that the newest frame has been drawn.
    GraphicsDevice::Screen();
    Pixels pixels{size_, std::vector<uint8_t>(size_t(4 * size_.x * size_.y))};
    // Bound after Screen(), because drawing the frame may bind other framebuffers.
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
    glReadPixels(0, 0, size_.x, size_.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.data());
    // OpenGL counts rows from the bottom.
    size_t row = size_t(4 * size_.x);
    // Swaps rows from the outside inwards. With 5 rows, 0 and 4 change places, then 1 and 3, and
    // row 2 stays.
    for (int y = 0; y < size_.y / 2; ++y)
        std::swap_ranges(&pixels.bytes[size_t(y) * row], &pixels.bytes[size_t(y) * row] + row,
                         &pixels.bytes[size_t(size_.y - 1 - y) * row]);
    return pixels;
}

}
