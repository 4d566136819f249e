/*
 * Paints draw lists with OpenGL ES into a screen target of its own, from which CopyToWindow,
 * ReadPixels and ReadRows take the result. Resize has to come first, because it makes that target;
 * Receive brings the texture arrays up to date before a picture uses them. Paint completes the
 * background target where squares are missing, copies the areas from there and paints the
 * remaining triangles on top. Both passes go through PaintTriangles, which uploads just the
 * triangles that SelectTriangles finds in the areas and draws them run by run.
 */
#include "engine/drawing/GraphicsDevice.h"

#include <algorithm>
#include <cstddef>
#include <stdexcept>
#include <string>
#include <utility>

#include <epoxy/gl.h>

#include "engine/basics/Guard.h"

using Batch = DrawList::Batch;
using Vertex = DrawList::Vertex;

namespace
{
// In places, this marks a vertex of the draw list that has no copy among the vertices to upload
// yet.
constexpr std::uint32_t NOWHERE = ~0u;

// Pixels become clip space: on a screen 800 wide, x = 600 ends at 600 * 2 / 800 - 1 = 0.5. The
// page arrives as a byte divided by 255 and is rounded back to a whole number.
constexpr const char* VERTEX_SHADER = R"(#version 300 es
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 colorAdd;
uniform vec2 unitsPerPixel;
out vec3 place;
out vec4 multiply;
out vec3 add;
void main()
{
    place = vec3(uv, floor(colorAdd.a * 255.0 + 0.5));
    multiply = color;
    add = colorAdd.rgb;
    gl_Position = vec4(position * unitsPerPixel - 1.0, 0.0, 1.0);
})";

// Pictures come multiplied by their alpha, and so go out. At medium precision a software driver converts every number
// to half a float and back, which takes longer than all the rest.
constexpr const char* PIXEL_SHADER = R"(#version 300 es
precision highp float;
uniform highp sampler2DArray pages;
in vec3 place;
in vec4 multiply;
in vec3 add;
out vec4 pixel;
void main()
{
    vec4 picture = texture(pages, place);
    vec3 color = min(picture.rgb * multiply.rgb + picture.a * add, vec3(picture.a));
    pixel = vec4(color, picture.a) * multiply.a;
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

void DescribeField(GLuint index, GLint count, GLenum type, std::size_t offset)
{
    glEnableVertexAttribArray(index);
    // Bytes are normalised, so 255 reaches the shader as 1.0. The call also records which buffer
    // is bound to GL_ARRAY_BUFFER at that moment.
    glVertexAttribPointer(
        index, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex), reinterpret_cast<const void*>(offset));
}

/// Whole pixels; nothing outside is painted.
void CutTo(const Rect& pixels)
{
    glScissor(static_cast<GLint>(pixels.x), static_cast<GLint>(pixels.y), static_cast<GLsizei>(pixels.width),
        static_cast<GLsizei>(pixels.height));
}

template <class Entry>
void Fill(GLenum target, const std::vector<Entry>& entries)
{
    glBufferData(target, static_cast<GLsizeiptr>(entries.size() * sizeof(Entry)), entries.data(), GL_STREAM_DRAW);
}
}  // namespace

GraphicsDevice::GraphicsDevice()
{
    program = Link(VERTEX_SHADER, PIXEL_SHADER);
    glReleaseShaderCompiler();  // it holds a few MB
    unitsPerPixel = glGetUniformLocation(program, "unitsPerPixel");
    glGenFramebuffers(1, &copyFrame);
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    glGenVertexArrays(1, &vertexArray);

    // The vertex array must be bound before the index buffer, because it remembers that binding
    // along with the fields. PaintTriangles gets both back by binding it again.
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    DescribeField(0, 2, GL_FLOAT, offsetof(Vertex, position));
    DescribeField(1, 2, GL_FLOAT, offsetof(Vertex, uv));
    DescribeField(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
    DescribeField(3, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, colorAdd));
}

GraphicsDevice::~GraphicsDevice()
{
    for (const PageArray& array : arrays)
        glDeleteTextures(1, &array.texture);
    Free(screen);
    Free(background);
    glDeleteFramebuffers(1, &copyFrame);
    glDeleteVertexArrays(1, &vertexArray);
    glDeleteBuffers(1, &vertexBuffer);
    glDeleteBuffers(1, &indexBuffer);
    glDeleteProgram(program);
}

void GraphicsDevice::Resize(Vector2Int screenSize)
{
    // Set first, because Allocate and the cache's Reset both work with it. The new target's pixels
    // are undefined until they are painted.
    size = screenSize;
    Allocate(screen);
    FreeBackground();
}

// Target and flags go together: a flag left set would promise pixels in a target that is gone.
// PaintBackground allocates a new one when it is needed.
void GraphicsDevice::FreeBackground()
{
    Free(background);
    backgroundCache.Reset(size);
}

void GraphicsDevice::Allocate(Target& target)
{
    Free(target);
    glGenFramebuffers(1, &target.frame);
    glGenRenderbuffers(1, &target.pixels);
    glBindFramebuffer(GL_FRAMEBUFFER, target.frame);
    glBindRenderbuffer(GL_RENDERBUFFER, target.pixels);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, size.x, size.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, target.pixels);
}

void GraphicsDevice::Free(Target& target)
{
    // OpenGL ignores the name 0, so an empty target may be freed again. The zeros set below also
    // tell PaintBackground to allocate.
    glDeleteFramebuffers(1, &target.frame);
    glDeleteRenderbuffers(1, &target.pixels);
    target = {};
}

void GraphicsDevice::Receive(TextureCache& textureCache)
{
    arrays.resize(textureCache.arrays().size());
    // The shared pages alone get the moves. These are taken from the cache only after Match has
    // carried them out; otherwise they go on waiting there.
    for (std::size_t index = 0; index < arrays.size(); ++index)
        if (index != AtlasRegion::SHARED_PAGES)
            Match(arrays[index], textureCache.arrays()[index], {});
        else if (Match(arrays[index], textureCache.arrays()[index], textureCache.waitingMoves()))
            textureCache.TakeMoves();

    // Moves that still wait mean that the shared pages kept their old layout. Uploads for them are
    // postponed, like those for an array that didn't get its wanted form.
    const bool isMoveRefused = !textureCache.waitingMoves().empty();
    for (TextureCache::Upload& upload : textureCache.TakeUploads())
    {
        const auto index = static_cast<std::size_t>(upload.array);
        if (arrays[index].form != textureCache.arrays()[index] || (isMoveRefused && index == AtlasRegion::SHARED_PAGES))
        {
            textureCache.Postpone(std::move(upload));
            continue;
        }
        glBindTexture(GL_TEXTURE_2D_ARRAY, arrays[index].texture);
        GLint level = 0;
        for (const Pixels& pixels : upload.levels)
        {
            glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, upload.position.x >> level, upload.position.y >> level,
                upload.page, pixels.width, pixels.height, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.data());
            ++level;
        }
    }
}

bool GraphicsDevice::Match(
    PageArray& pages, const TextureCache::Array& wanted, std::span<const TextureCache::Move> moves)
{
    // Moves demand a new texture even when the form is right, since copying within one could
    // overwrite a picture that has yet to move. When memory runs out, the old texture and its form
    // stay as they were. When no pages are wanted, the old texture is deleted without a successor.
    if (pages.form == wanted && moves.empty())
        return true;
    PageArray fresh{0, wanted};
    if (wanted.pages > 0)
    {
        glGenTextures(1, &fresh.texture);
        glBindTexture(GL_TEXTURE_2D_ARRAY, fresh.texture);
        glGetError();  // of what came before
        glTexStorage3D(GL_TEXTURE_2D_ARRAY, wanted.levels, GL_RGBA8, wanted.size.x, wanted.size.y, wanted.pages);
        if (glGetError() == GL_OUT_OF_MEMORY)
        {
            ReportError("The graphics driver has no memory for more pictures");
            glDeleteTextures(1, &fresh.texture);
            return false;
        }
        glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(
            GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, wanted.levels > 1 ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
        const auto wrap = [mode = wanted.wrapMode](bool repeats)
        {
            if (!repeats || mode == TextureWrapMode::Clamp)
                return GL_CLAMP_TO_EDGE;
            return mode == TextureWrapMode::Mirror ? GL_MIRRORED_REPEAT : GL_REPEAT;
        };
        glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, wrap(wanted.repeats.x));
        glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, wrap(wanted.repeats.y));
        // Moves are copied picture by picture. Without them whole pages are taken over, provided
        // their number changed and their size did not; in other cases the new texture starts with
        // undefined contents.
        if (!moves.empty())
            CopyMoved(pages, fresh, moves);
        else if (pages.form.pages > 0 && pages.form.pages != wanted.pages && pages.form.size == wanted.size)
            CopyPages(pages, fresh);
    }
    // This comes last, since the copies above read from the old texture.
    glDeleteTextures(1, &pages.texture);
    pages = fresh;
    return true;
}

/// An array can't change its size; a new one takes over what the old one holds.
void GraphicsDevice::CopyPages(const PageArray& from, const PageArray& to)
{
    // OpenGL ES 3.0 has no call that copies from texture to texture, so each source layer is
    // attached to a framebuffer and read from there.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, copyFrame);
    glBindTexture(GL_TEXTURE_2D_ARRAY, to.texture);
    for (int page = 0; page < std::min(from.form.pages, to.form.pages); ++page)
        for (int level = 0; level < from.form.levels; ++level)
        {
            glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, from.texture, level, page);
            glCopyTexSubImage3D(
                GL_TEXTURE_2D_ARRAY, level, 0, 0, page, 0, 0, from.form.size.x >> level, from.form.size.y >> level);
        }
}

/// The same, but everything changes its place.
void GraphicsDevice::CopyMoved(const PageArray& from, const PageArray& to, std::span<const TextureCache::Move> moves)
{
    glBindFramebuffer(GL_READ_FRAMEBUFFER, copyFrame);
    glBindTexture(GL_TEXTURE_2D_ARRAY, to.texture);
    // Going by source page, a layer is attached once per level and not once per move. A picture
    // that no move names isn't copied.
    for (int page = 0; page < from.form.pages; ++page)
        for (int level = 0; level < from.form.levels; ++level)
        {
            glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, from.texture, level, page);
            for (const TextureCache::Move& move : moves)
                if (move.from.page == page)
                    glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, move.to.position.x >> level,
                        move.to.position.y >> level, move.to.page, move.from.position.x >> level,
                        move.from.position.y >> level, move.size.x >> level, move.size.y >> level);
        }
}

void GraphicsDevice::Paint(const DrawList& drawList, std::span<const Rect> areas, bool copiesBackground)
{
    // One frame at a time: for each that waits its turn a driver takes memory, and keeps it.
    glFinish();
    // With 600 of 900 indices in the background, the screen gets a copy of those and
    // PaintTriangles adds 600 to 900.
    const std::size_t numBelow = copiesBackground ? backgroundCache.numIndices() : 0;
    if (numBelow > 0)
    {
        PaintBackground(drawList, numBelow, backgroundCache.TakeMissing(areas));
        CopyBackground(areas);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, screen.frame);
    PaintTriangles(drawList, numBelow, drawList.indices.size(), areas);
    glFlush();  // without a window nothing else would
}

void GraphicsDevice::PaintBackground(const DrawList& drawList, std::size_t end, std::span<const Rect> areas)
{
    // This stands before the early return, because CopyBackground binds the frame even when
    // nothing was missing.
    if (background.frame == 0)
        Allocate(background);
    if (areas.empty())
        return;
    glBindFramebuffer(GL_FRAMEBUFFER, background.frame);
    PaintTriangles(drawList, 0, end, areas);
}

void GraphicsDevice::CopyBackground(std::span<const Rect> areas)
{
    glBindFramebuffer(GL_READ_FRAMEBUFFER, background.frame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, screen.frame);
    // Without a scissor a software driver simply copies memory.
    glDisable(GL_SCISSOR_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    for (const Rect& area : areas)
    {
        const Vector2Int min = area.position(), max = area.position() + area.size();
        // Alpha is copied too, and with it the shadow marks, which batches above the background
        // may still read.
        glBlitFramebuffer(min.x, min.y, max.x, max.y, min.x, min.y, max.x, max.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
}

void GraphicsDevice::PaintBlackGround(std::span<const Rect> areas)
{
    // The mode of an earlier run may have left parts of the mask off, and glClear obeys the mask.
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glClearColor(0, 0, 0, 1);
    // SelectTriangles must have filled grounds for these same areas. One that is still Unknown
    // showed no triangles and becomes black as well.
    for (std::size_t index = 0; index < areas.size(); ++index)
        if (grounds[index] != Ground::Painted)
        {
            CutTo(areas[index]);
            glClear(GL_COLOR_BUFFER_BIT);
        }
}

void GraphicsDevice::PaintTriangles(
    const DrawList& drawList, std::size_t begin, std::size_t end, std::span<const Rect> areas)
{
    glViewport(0, 0, size.x, size.y);
    glEnable(GL_SCISSOR_TEST);
    glUseProgram(program);
    glUniform2f(unitsPerPixel, 2 / static_cast<float>(size.x), 2 / static_cast<float>(size.y));
    glBindVertexArray(vertexArray);
    // Unlike the index buffer, this binding isn't kept by the vertex array, and Fill needs it.
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    SelectTriangles(drawList, begin, end, areas);
    Fill(GL_ARRAY_BUFFER, vertices);
    Fill(GL_ELEMENT_ARRAY_BUFFER, indices);

    PaintBlackGround(areas);
    for (const Run& run : runs)
    {
        SetMode(run.batch->mode);
        // Without blending, the ground replaces whatever the target held, so its area needs no
        // clearing.
        run.isGround ? glDisable(GL_BLEND) : glEnable(GL_BLEND);
        glBindTexture(GL_TEXTURE_2D_ARRAY, arrays[static_cast<std::size_t>(run.batch->array)].texture);
        CutTo(run.area);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(run.numIndices), GL_UNSIGNED_INT,
            reinterpret_cast<const void*>(run.firstIndex * sizeof indices[0]));
    }
}

/// Batch by batch, not area by area: another texture costs more than another place.
void GraphicsDevice::SelectTriangles(
    const DrawList& drawList, std::size_t begin, std::size_t end, std::span<const Rect> areas)
{
    runs.clear();
    vertices.clear();
    indices.clear();
    places.assign(drawList.vertices.size(), NOWHERE);
    // With begin above 0, the copied background already lies there. Otherwise the first batch that
    // shows in an area decides about its ground.
    grounds.assign(areas.size(), begin > 0 ? Ground::Painted : Ground::Unknown);
    std::size_t batchEnd = 0;
    for (const Batch& batch : drawList.batches)
    {
        // Here batchEnd is still the start of this batch. With begin at 30 and batches of 24 and
        // 18 indices, the first yields nothing and the second starts at 30.
        const std::size_t first = std::max(begin, batchEnd);
        batchEnd += batch.numIndices;
        for (std::size_t area = 0; area < areas.size(); ++area)
        {
            const Rect visible = Intersection(drawList.clips[static_cast<std::size_t>(batch.clip)], areas[area]);
            std::size_t firstIndex = indices.size();
            for (std::size_t triangle = first; triangle < std::min(end, batchEnd); triangle += 3)
                if (Overlaps(drawList.BoundsOf(triangle), visible))
                    for (std::size_t corner = triangle; corner < triangle + 3; ++corner)
                        indices.push_back(Select(drawList, drawList.indices[corner]));
            if (indices.size() == firstIndex)
                continue;

            if (grounds[area] == Ground::Unknown)
            {
                // Colours come multiplied by their alpha, so a rectangle that fills the area gives
                // the same colours unblended as blended over black. Even a translucent one can
                // therefore be the ground, as long as its clip doesn't cut into the area.
                const bool isPainted =
                    batch.mode == Batch::Mode::Blend && visible == areas[area] && IsCovered(visible, firstIndex);
                grounds[area] = isPainted ? Ground::Painted : Ground::Black;
                // The rectangle's six indices become a run of their own and firstIndex moves past
                // them; the rest of the batch, if there is one, follows as a blended run.
                if (isPainted)
                    runs.push_back({&batch, visible, std::exchange(firstIndex, firstIndex + 6), 6, /*isGround*/ true});
            }
            if (indices.size() > firstIndex)
                runs.push_back({&batch, visible, firstIndex, indices.size() - firstIndex});
        }
    }
}

/// For an upright one, as the painter adds it: its corners 1 and 2 lie on both triangles, 0 and 3 on one each.
bool GraphicsDevice::IsCovered(const Rect& area, std::size_t firstIndex) const
{
    if (indices.size() < firstIndex + 6)
        return false;
    // Such a rectangle has the indices 0 1 2 3 2 1, for example with the corners (0, 0), (0, 100),
    // (100, 0) and (100, 100). A turned one fails the comparison of positions, and its area is
    // cleared instead.
    const std::uint32_t* corner = &indices[firstIndex];
    const Vector2 first = vertices[corner[0]].position, last = vertices[corner[3]].position;
    const Vector2 min = glm::min(first, last), max = glm::max(first, last);
    return corner[4] == corner[2] && corner[5] == corner[1] &&
           vertices[corner[1]].position == Vector2(first.x, last.y) &&
           vertices[corner[2]].position == Vector2(last.x, first.y) && min.x <= area.xMin() && min.y <= area.yMin() &&
           max.x >= area.xMax() && max.y >= area.yMax();
}

std::uint32_t GraphicsDevice::Select(const DrawList& drawList, std::uint32_t vertex)
{
    // Vertices that triangles share stay shared, on which IsCovered relies when it compares
    // indices.
    if (places[vertex] == NOWHERE)
    {
        places[vertex] = static_cast<std::uint32_t>(vertices.size());
        vertices.push_back(drawList.vertices[vertex]);
    }
    return places[vertex];
}

void GraphicsDevice::SetMode(Batch::Mode mode)
{
    // The marks live in alpha: erasing and marking must not touch the colours, and darkening must
    // leave the marks for what comes after it.
    const bool writesColor = mode != Batch::Mode::EraseMarks && mode != Batch::Mode::MarkShadow;
    glColorMask(writesColor, writesColor, writesColor, mode != Batch::Mode::DarkenMarked);
    glBlendEquation(mode == Batch::Mode::MarkShadow ? GL_MAX : GL_FUNC_ADD);
    switch (mode)
    {
    case Batch::Mode::Blend:
        return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    case Batch::Mode::EraseMarks:
        return glBlendFunc(GL_ZERO, GL_ZERO);
    case Batch::Mode::MarkShadow:
        return;  // the stronger one, whatever the factors
    case Batch::Mode::DarkenMarked:
        // With black as the source and a mark of 0.4, a pixel keeps 0.6 of its colour.
        return glBlendFunc(GL_DST_ALPHA, GL_ONE_MINUS_DST_ALPHA);
    case Batch::Mode::AddBehindMarked:
        // Alpha follows the same formula: 0.5 on a mark of 0.6 adds 0.5 * 0.4 = 0.2, so the mark
        // grows to 0.8 and leaves less room for the next one.
        return glBlendFunc(GL_ONE_MINUS_DST_ALPHA, GL_ONE);
    }
}

void GraphicsDevice::CopyToWindow(Vector2Int windowSize)
{
    // A screen 800 wide starts at 100 in a window of 1000, and at -50 in one of 700, where both
    // edges are cut off.
    const Vector2Int corner = (windowSize - size) / 2;
    glDisable(GL_SCISSOR_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, screen.frame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    // With the scissor test off, this clears the whole window, also the borders that the copy
    // doesn't reach.
    glClear(GL_COLOR_BUFFER_BIT);
    glBlitFramebuffer(0, 0, size.x, size.y, corner.x, corner.y, corner.x + size.x, corner.y + size.y,
        GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

Pixels GraphicsDevice::ReadPixels() const
{
    Pixels upsideDown(size.x, size.y), picture(size.x, size.y);
    ReadRows({0, 0, static_cast<float>(size.x), static_cast<float>(size.y)}, upsideDown.bytes.data());
    // OpenGL's rows begin at the bottom, those of the picture at the top.
    for (int y = 0; y < size.y; ++y)
        std::copy_n(upsideDown.At(0, size.y - 1 - y), size.x * 4, picture.At(0, y));
    for (std::size_t alpha = 3; alpha < picture.bytes.size(); alpha += 4)
        picture.bytes[alpha] = 255;  // the screen's own is used for shadows
    return picture;
}

void GraphicsDevice::ReadRows(const Rect& area, std::uint8_t* rgba) const
{
    // The caller provides room for 4 bytes per pixel. The rows come from the bottom up, and
    // glReadPixels returns only when the painting before it is done.
    const Vector2Int corner = area.position(), extent = area.size();
    glBindFramebuffer(GL_FRAMEBUFFER, screen.frame);
    glReadPixels(corner.x, corner.y, extent.x, extent.y, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
}
