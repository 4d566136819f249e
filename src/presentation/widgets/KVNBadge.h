#pragma once

#include <array>
#include <optional>
#include <string>

#include "engine/data/EnumNames.h"
#include "engine/data/Template.h"
#include "engine/interface/Image.h"
#include "engine/scene/ComponentClass.h"
#include "engine/text/Label.h"

class KVNBadgeOptions;

/// The small round note on a button that something new waits behind it.
class KVNBadge : public Component
{
public:
    /// Where on its target it sits.
    enum class Location
    {
        TopRight,
        TopCenter,
        TopLeft,
        MiddleLeft,
        MiddleCenter,
        MiddleRight,
        BottomRight,
        BottomCenter,
        BottomLeft
    };

    static void DeclareFields(FieldList& fields);

    /// In place of those that the target has. It shows "1" until it is told something else.
    static Ref<KVNBadge> Attach(const Template& badgeTemplate, Ref<SceneObject> target);
    /// All on the target and below it.
    static void Remove(Ref<SceneObject> target);

    void SetContent(std::string text);

private:
    void ApplyOptions(const KVNBadgeOptions& options);
    void Appear();

    Ref<Label> textComponent;
    Ref<Image> imageComponent;
};

constexpr auto NamesOf(KVNBadge::Location)
{
    using enum KVNBadge::Location;
    return std::to_array<EnumName<KVNBadge::Location>>({{TopRight, "TopRight"}, {TopCenter, "TopCenter"},
        {TopLeft, "TopLeft"}, {MiddleLeft, "MiddleLeft"}, {MiddleCenter, "MiddleCenter"}, {MiddleRight, "MiddleRight"},
        {BottomRight, "BottomRight"}, {BottomCenter, "BottomCenter"}, {BottomLeft, "BottomLeft"}});
}

/// Lies on a badge's target and says how the badge sits there.
class KVNBadgeOptions : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    KVNBadge::Location location = KVNBadge::Location::BottomRight;
    /// The badge's own point that lies there, from its lower left (0, 0) to its upper right (1, 1).
    Vector2 pivot{0.5f};
    Vector2 offset{0};
    float scale = 1;
    bool textVisible = true;
    /// The picture's own when it is not given.
    std::optional<Color> color;
};
