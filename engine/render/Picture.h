#pragma once

namespace engine {

// Pixels as red, green, blue, alpha bytes, rows from the top.
struct Pixels {
    glm::ivec2 size = {0, 0};
    std::vector<uint8_t> bytes;

    glm::u8vec4 At(int x, int y) const;
    static Pixels FromPng(std::string_view file);
    std::string ToPng() const;
};

// A texture. Without a graphics device it has only its size, so that screens still have the same layout.
class Picture {
public:
    explicit Picture(const Pixels& pixels);
    // Creates a picture into which cameras and draw lists can draw.
    static std::shared_ptr<Picture> Target(glm::ivec2 size);
    ~Picture();
    Picture(const Picture&) = delete;

    glm::ivec2 Size() const { return size_; }
    // Replaces the contents, for films and other changing pictures. The size may change, too.
    void Update(const Pixels& pixels);

    unsigned Texture() const { return texture_; }
    unsigned Framebuffer() const { return framebuffer_; }
    // Gives the framebuffer a depth buffer, unless it has one.
    void AddDepth() const;
    // Identifies the current contents, so that caches notice changes. After drawing into the picture, call
    // MarkChanged for a new id.
    uint64_t ContentsId() const { return contentsId_; }
    uint64_t MarkChanged() const;
    Pixels Read() const;

private:
    Picture() = default;
    bool Usable() const;

    glm::ivec2 size_ = {0, 0};
    unsigned texture_ = 0;
    mutable uint64_t contentsId_ = 0;
    unsigned framebuffer_ = 0;
    mutable unsigned depth_ = 0;
    int run_ = 0;
};

}
