/*
 * Compares two draw lists triangle by triangle, adds the bounds of what differs to the dirty
 * rectangles and answers below which index nothing has changed. FindChangesSince goes batch by
 * batch when the batches match, and otherwise takes the lists as a whole; either way FindChanges
 * first cuts off the equal start and end. FindUsesOf answers in the same form, but for the
 * triangles that show a texture region about to be replaced.
 */
#include "engine/drawing/DrawList.h"

#include <algorithm>
#include <cstring>

#include "engine/drawing/DirtyRects.h"

namespace
{
using Batch = DrawList::Batch;
using Vertex = DrawList::Vertex;

/// A run of triangles, by their places among the draw list's indices.
struct Triangles
{
    const DrawList& drawList;
    std::size_t first, end;

    std::size_t count() const { return end - first; }
    const Vertex& corner(std::size_t index) const { return drawList.vertices[drawList.indices[index]]; }
    /// What a figure hides has no size, but moves with it.
    bool IsPoint(std::size_t triangle) const
    {
        const Vector2 place = corner(triangle).position;
        return place == corner(triangle + 1).position && place == corner(triangle + 2).position;
    }

    // Counts through the batches from the front, so the triangle must lie within the list. This is
    // needed only where the batches of both lists don't match.
    const Batch& BatchOf(std::size_t triangle) const
    {
        auto batch = drawList.batches.begin();
        for (; triangle >= batch->numIndices; ++batch)
            triangle -= batch->numIndices;
        return *batch;
    }
};

bool HaveSameCorners(const Triangles& some, std::size_t triangle, const Triangles& others, std::size_t otherTriangle)
{
    // All bytes of a vertex count, its colours and atlas page too. Once a corner differs, the
    // triangles are the same only if neither has a size.
    for (std::size_t corner = 0; corner < 3; ++corner)
        if (std::memcmp(&some.corner(triangle + corner), &others.corner(otherTriangle + corner), sizeof(Vertex)) != 0)
            return some.IsPoint(triangle) && others.IsPoint(otherTriangle);
    return true;
}

bool LookAlike(const Triangles& some, std::size_t triangle, const Triangles& others, std::size_t otherTriangle)
{
    // Clips are compared as rectangles, since the same number may stand for another one in the
    // other list.
    const Batch &batch = some.BatchOf(triangle), &other = others.BatchOf(otherTriangle);
    return batch.mode == other.mode && batch.array == other.array &&
           some.drawList.clips[batch.clip] == others.drawList.clips[other.clip] &&
           HaveSameCorners(some, triangle, others, otherTriangle);
}

/// The answer is where the first one lies among the triangles of now.
template <class AreSame>
std::size_t FindChanges(Triangles now, Triangles before, AreSame areSame, DirtyRects& changes)
{
    // What came or went between others doesn't make those that follow look different.
    while (now.count() > 0 && before.count() > 0 && areSame(now, now.first, before, before.first))
        now.first += 3, before.first += 3;
    // If X was put between A and B, the loop above takes A, this one takes B, and only X is left
    // as a change.
    while (now.count() > 0 && before.count() > 0 && areSame(now, now.end - 3, before, before.end - 3))
        now.end -= 3, before.end -= 3;

    // With equally many left, they are compared in pairs. Otherwise nothing tells which belong
    // together, and all that is left on both sides counts as changed.
    const bool arePairs = now.count() == before.count();
    for (std::size_t offset = 0; offset < std::max(now.count(), before.count()); offset += 3)
        if (!arePairs || !areSame(now, now.first + offset, before, before.first + offset))
            for (const Triangles& changed : {now, before})
                if (offset < changed.count())
                    changes.Add(changed.drawList.BoundsOf(changed.first + offset));
    return now.first;
}
}  // namespace

std::size_t DrawList::FindChangesSince(const DrawList& last, DirtyRects& changes) const
{
    // Batches match here even if their numbers of indices differ, because CanJoin doesn't look at
    // these.
    if (clips != last.clips || !std::ranges::equal(batches, last.batches, &Batch::CanJoin))
        return FindChanges({*this, 0, indices.size()}, {last, 0, last.indices.size()}, LookAlike, changes);

    std::size_t start = 0, lastStart = 0, firstChange = indices.size();
    for (std::size_t batch = 0; batch < batches.size(); ++batch)
    {
        const Triangles now{*this, start, start + batches[batch].numIndices};
        const Triangles before{last, lastStart, lastStart + last.batches[batch].numIndices};
        const std::size_t change = FindChanges(now, before, HaveSameCorners, changes);
        // When a batch only lost its last triangles, the change lies right at now.end: a first
        // batch that shrank from 9 indices to the same first 6 gives 6, and just the counts reveal
        // it.
        if (change < now.end || now.count() != before.count())
            firstChange = std::min(firstChange, change);
        start = now.end;
        lastStart = before.end;
    }
    return firstChange;
}

std::size_t DrawList::FindUsesOf(const TextureCache::Upload& upload, Vector2Int pageSize, DirtyRects& changes) const
{
    const Vector2 corner = Vector2(upload.position) / Vector2(pageSize);
    const Vector2 size = Vector2(upload.levels[0].width, upload.levels[0].height) / Vector2(pageSize);
    const auto isUsedBy = [&](std::size_t triangle)
    {
        const Vertex& vertex = vertices[indices[triangle]];
        // The middle of the triangle is tested, because its corners may lie on an edge that two
        // neighbouring pictures share.
        const Vector2 uv = (vertex.uv + vertices[indices[triangle + 1]].uv + vertices[indices[triangle + 2]].uv) / 3.0f;
        return upload.array != AtlasRegion::SHARED_PAGES ||
               (vertex.colorAdd.a == upload.page && Rect{corner.x, corner.y, size.x, size.y}.Contains(uv));
    };

    std::size_t first = 0, firstUse = indices.size();
    for (const Batch& batch : batches)
    {
        for (std::size_t triangle = first; batch.array == upload.array && triangle < first + batch.numIndices;
             triangle += 3)
            if (isUsedBy(triangle))
            {
                changes.Add(BoundsOf(triangle));
                firstUse = std::min(firstUse, triangle);
            }
        first += batch.numIndices;
    }
    return firstUse;
}
