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

    static constexpr const char* DEFAULT_BADGE_TEXT = "1";

    static void DeclareFields(FieldList& fields);

    /// In place of those that the target has. It shows "1" until it is told something else.
    static Ref<KVNBadge> Attach(const Template& badgeTemplate, Ref<SceneObject> target);
    /// All on the target and below it.
    static void Remove(Ref<SceneObject> target);

    /// Shows the text too.
    void SetContent(std::string text);
    void SetTextComponentVisible(bool visible);
    void SetImageComponentColor(Color color);
    void SetImageComponentAlpha(float alpha);
    void SetTextComponentAlpha(float alpha);
    /// The badge's own point, from its lower left (0, 0) to its upper right (1, 1), comes to lie there.
    void SetPosition(Location location, Vector2 pivot, Vector2 offset);
    /// Beside the letters of a label that is its parent, not at the edge of its rectangle.
    void SetPosition(Label& label, Location location, Vector2 pivot, Vector2 offset);
    void SetScale(float scale);
    void ApplyOptions(const KVNBadgeOptions& options);

private:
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

/// How a badge sits on its target.
struct KVNButtonBadgeOptions
{
    static void DeclareFields(FieldList& fields);

    KVNBadge::Location badgeLocation = KVNBadge::Location::BottomRight;
    Vector2 pivot{0.5f};
    Vector2 offset{0};
    float scale = 1;
    bool textVisible = true;
    /// The picture's own when it is not given.
    std::optional<Color> customColor;
    /// For those who attach badges by such options alone.
    TemplatePtr badgeTemplate;
};

/// Lies on a badge's target.
class KVNBadgeOptions : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    KVNButtonBadgeOptions badgeOptions;
};
