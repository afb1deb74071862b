#pragma once

namespace engine {

// A linked program of the graphics device, with the locations of its uniforms.
class Shader {
public:
    Shader() = default;
    // The samplers read the texture units 0, 1 and so on, in this order. If the program is invalid, throws an
    // error with the compiler's message.
    Shader(const char* vertex, const char* fragment, std::initializer_list<const char*> samplers);

    explicit operator bool() const { return program_ != 0; }
    void Use() const;

    // Sets a uniform of the program in use. Does nothing if the compiler has left that uniform out.
    void Set(std::string_view name, int value) const;
    void Set(std::string_view name, float value) const;
    void Set(std::string_view name, glm::vec2 value) const;
    void Set(std::string_view name, glm::vec3 value) const;
    void Set(std::string_view name, const glm::mat4& value) const;
    void Set(std::string_view name, std::span<const glm::vec3> values) const;
    void Set(std::string_view name, std::span<const glm::vec4> values) const;

private:
    int Location(std::string_view name) const;

    unsigned program_ = 0;
    // The locations of the uniforms, by the NameHash of their names.
    std::vector<std::pair<uint32_t, int>> locations_;
};

}
