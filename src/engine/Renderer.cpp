/*
 * Draws the scene tree into an offscreen frame that can then be shown in the window or read back.
 * Draw has Collect walk the tree, where running components add their triangles to the painter, and
 * Device uploads the whole list and draws it in one call. If the vertices equal those submitted
 * last, the frame stays as it is. Present and ReadPixels use the frame and size that Draw has
 * left, so Draw must come first.
 */
#include "engine/Renderer.h"

#include <cstddef>
#include <cstring>
#include <stdexcept>
#include <string>

#include <epoxy/gl.h>

#include "engine/UIRect.h"
#include "engine/World.h"

namespace
{
// Multiplies the colour by its alpha, which the blending in Submit relies on. pixelSize is 2 /
// size: on 1000 pixels, 0 goes to -1, 500 to 0 and 1000 to 1.
constexpr const char* VERTEX_SHADER = R"(#version 300 es
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 colorAdd;
uniform vec2 pixelSize;
out vec4 shownColor;
void main()
{
    shownColor = vec4(color.rgb * color.a, color.a);
    gl_Position = vec4(position * pixelSize - 1.0, 0.0, 1.0);
})";

constexpr const char* PIXEL_SHADER = R"(#version 300 es
precision mediump float;
in vec4 shownColor;
out vec4 pixel;
void main()
{
    pixel = shownColor;
})";

GLuint Compile(GLenum kind, const char* source)
{
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint isFine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isFine);
    if (!isFine)
    {
        std::string log(4096, '\0');
        glGetShaderInfoLog(shader, static_cast<GLsizei>(log.size()), nullptr, log.data());
        // c_str() ends the log at its first zero, so the unused rest of the buffer stays out of
        // the message.
        throw std::runtime_error("The graphics driver refuses a shader: " + std::string(log.c_str()));
    }
    return shader;
}

GLuint Link(const char* vertexSource, const char* pixelSource)
{
    const GLuint program = glCreateProgram();
    for (const GLuint shader : {Compile(GL_VERTEX_SHADER, vertexSource), Compile(GL_FRAGMENT_SHADER, pixelSource)})
    {
        glAttachShader(program, shader);
        glDeleteShader(shader);  // goes with the program
    }
    glLinkProgram(program);
    return program;
}
}  // namespace

/// What the graphics processor holds for us.
struct Renderer::Device
{
    // Must stand before pixelSize: members are initialised in this order, and the lookup needs the
    // linked program.
    GLuint program = Link(VERTEX_SHADER, PIXEL_SHADER);
    GLint pixelSize = glGetUniformLocation(program, "pixelSize");
    GLuint frame = 0, framePixels = 0, arrays = 0, vertices = 0, indices = 0;

    Device()
    {
        glGenFramebuffers(1, &frame);
        glGenRenderbuffers(1, &framePixels);
        glGenBuffers(1, &vertices);
        glGenBuffers(1, &indices);
        glGenVertexArrays(1, &arrays);
        // Bound before the rest, because it records the index buffer and the attributes described
        // below.
        glBindVertexArray(arrays);
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
        using Vertex = Painter::Vertex;
        Describe(0, 2, GL_FLOAT, offsetof(Vertex, position));
        Describe(1, 2, GL_FLOAT, offsetof(Vertex, uv));
        Describe(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
        Describe(3, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, colorAdd));
    }

    ~Device()
    {
        glDeleteFramebuffers(1, &frame);
        glDeleteRenderbuffers(1, &framePixels);
        glDeleteVertexArrays(1, &arrays);
        glDeleteBuffers(1, &vertices);
        glDeleteBuffers(1, &indices);
        glDeleteProgram(program);
    }

    static void Describe(GLuint index, GLint count, GLenum type, std::size_t offset)
    {
        glEnableVertexAttribArray(index);
        // Bytes are normalised, so 255 reaches the shader as 1.0; floats pass unchanged.
        glVertexAttribPointer(index, count, type, type == GL_UNSIGNED_BYTE, sizeof(Painter::Vertex),
            reinterpret_cast<const void*>(offset));
    }

    void Resize(Vector2Int size)
    {
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glBindRenderbuffer(GL_RENDERBUFFER, framePixels);
        // New storage has no defined content, so Draw submits after a resize even when the
        // vertices are the same.
        glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, framePixels);
    }

    void Submit(const Painter& painter, Vector2Int size)
    {
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glViewport(0, 0, size.x, size.y);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);

        glEnable(GL_BLEND);
        // The source already carries its alpha, hence GL_ONE.
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        glUseProgram(program);
        glUniform2f(pixelSize, 2 / static_cast<float>(size.x), 2 / static_cast<float>(size.y));
        glBindVertexArray(arrays);
        // The vertex array remembers the index buffer but not this binding, which Fill needs.
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        Fill(GL_ARRAY_BUFFER, painter.vertices());
        Fill(GL_ELEMENT_ARRAY_BUFFER, painter.indices());
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(painter.indices().size()), GL_UNSIGNED_INT, nullptr);
    }

    template <class Entry>
    static void Fill(GLenum target, const std::vector<Entry>& entries)
    {
        glBufferData(target, static_cast<GLsizeiptr>(entries.size() * sizeof(Entry)), entries.data(), GL_STREAM_DRAW);
    }
};

// Device makes its OpenGL objects at once, so a context must be current here, and again on
// destruction.
Renderer::Renderer() : device(std::make_unique<Device>()) {}

// Stands here because deleting the Device needs its full definition.
Renderer::~Renderer() = default;

bool Renderer::Draw(const World& world, Vector2Int size)
{
    const bool isNewSize = size != _size;
    if (isNewSize)
        device->Resize(size);
    // Set before Collect, which scales canvases by it.
    _size = size;

    painter.Clear();
    Collect(world.root());

    const auto& now = painter.vertices();
    const auto& before = lastPainted.vertices();
    // AddRectangle derives the indices from the vertex count, so comparing vertices is enough. The
    // comparison is by bytes: padding in Vertex would make it unreliable.
    if (!isNewSize && now.size() == before.size() &&
        std::memcmp(now.data(), before.data(), now.size() * sizeof now[0]) == 0)
        return false;
    device->Submit(painter, size);
    // Keeps the submitted list for the next comparison and lets the older one's memory be used
    // again.
    std::swap(painter, lastPainted);
    return true;
}

void Renderer::Collect(const SceneObject& object)
{
    // Leaves out the whole tree below as well.
    if (!object.isActive())
        return;

    const Painter::State outside = painter.state;
    // A rectangle without one above it is a canvas: it fills the screen.
    if (object.uiRect() && !(object.parent() && object.parent()->uiRect()))
    {
        const Rect canvas = object.uiRect()->rect();
        const Vector2 scale = Vector2(_size) / canvas.size();
        // With canvas position -50 and size 100 on 200 pixels, the scale is 2: -50 lands at -100 +
        // 100 = 0, and 50 at 200.
        painter.state.toScreen = {{scale.x, 0}, {0, scale.y}, {0, 0}, -canvas.position() * scale};
        // The inverse cancels the canvas's own place in the world. From here on toScreen takes
        // world points.
        painter.state.toScreen = painter.state.toScreen * glm::inverse(object.localToWorld());
    }
    const glm::mat4x2 worldToScreen = painter.state.toScreen;
    for (const auto& component : object.components())
        if (component->isRunning())
        {
            // Set anew for each component, so a transform changed in one DoDraw doesn't reach the
            // next.
            painter.state.toScreen = worldToScreen * object.localToWorld();
            component->DoDraw(painter);
        }
    // Children multiply by their own localToWorld, so they must start from world space again.
    // Coming after the components, they are painted over them.
    painter.state.toScreen = worldToScreen;
    for (const auto& child : object.children())
        Collect(*child);
    painter.state = outside;
}

void Renderer::Present(Vector2Int windowSize)
{
    // Centres the frame: 800 pixels in a window of 1000 begin at 100. A larger frame gets a
    // negative corner and loses its edges.
    const Vector2Int corner = (windowSize - _size) / 2;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, device->frame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    glBlitFramebuffer(0, 0, _size.x, _size.y, corner.x, corner.y, corner.x + _size.x, corner.y + _size.y,
        GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

Pixels Renderer::ReadPixels() const
{
    Pixels upsideDown(_size.x, _size.y), picture(_size.x, _size.y);
    glBindFramebuffer(GL_FRAMEBUFFER, device->frame);
    glReadPixels(0, 0, _size.x, _size.y, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.bytes.data());
    // OpenGL delivers the bottom row first, Pixels begins at the top: of 3 rows, row 0 comes from
    // row 2.
    for (int y = 0; y < _size.y; ++y)
        std::copy_n(upsideDown.At(0, _size.y - 1 - y), _size.x * 4, picture.At(0, y));
    return picture;
}
