/*
 * Binds the words of a data file to operations of components and calls them when an event fires.
 * Read turns the text into pairs of target and operation, Call runs them in the order of the text,
 * and CopyFrom carries them into a copied tree. Call passes over a target that is gone.
 */
#include "engine/data/UIEvent.h"

#include "engine/basics/Guard.h"
#include "engine/basics/Text.h"
#include "engine/data/DataFile.h"

namespace
{
/// The first component of the object that has the operation, with that operation; or two nulls.
std::pair<Component*, const FieldList::Operation*> FindOperation(const SceneObject& object, std::string_view name)
{
    for (const auto& component : object.components())
        if (const auto* operation = component->componentClass().fields().FindOperation(name))
            return {component.get(), operation};
    return {};
}
}  // namespace

void BoundOperations::Call() const
{
    // A copy: an operation may give its button something else to do.
    for (const Bound& bound : std::vector(operations))
        if (bound.target)
            Guarded(bound.operation->name, [&] { bound.operation->call(*bound.target); });
}

void BoundOperations::Read(std::string_view text, const SourceLocation& location)
{
    operations.clear();
    for (const std::string_view part : SplitText(text, ","))
    {
        // The last blank parts the way from the name, so the way may hold blanks itself: "/page
        // ShowNext" gives "/page" and "ShowNext".
        const std::size_t space = part.find_last_of(' ');
        const bool hasWay = space != std::string_view::npos;
        const std::string_view name = hasWay ? part.substr(space + 1) : part;

        SceneObject* object = hasWay ? FindObject(part.substr(0, space), location) : location.object;
        if (!object)
            throw FieldError("There is no object \"" + std::string(part.substr(0, space)) + "\"");
        auto [target, operation] = FindOperation(*object, name);
        // Only a bare name climbs, and `location.top` is the last object searched. After a way,
        // that one object must have the operation.
        while (!hasWay && !target && object != location.top)
        {
            object = object->parent();
            std::tie(target, operation) = FindOperation(*object, name);
        }
        if (!target)
            throw FieldError("No component there has an operation \"" + std::string(name) + "\"");
        operations.push_back({target, operation});
    }
}

void BoundOperations::CopyFrom(const BoundOperations& original, const CopiedObjects& copies)
{
    // Targets outside the copied tree aren't in `copies` and stay shared with the original.
    operations = original.operations;
    for (Bound& bound : operations)
        if (const auto copy = copies.find(bound.target.get()); copy != copies.end())
            bound.target = static_cast<Component*>(copy->second);
}
