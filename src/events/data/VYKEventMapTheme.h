#pragma once

#include "content/loading/VYKAssetBundleResource.h"
#include "engine/basics/Values.h"
#include "engine/data/DataObject.h"

/// The colours and the backdrop of an event's map and screens.
class VYKEventMapTheme : public DataObject
{
public:
    static void DeclareFields(FieldList& fields);

    Color mapBackgroundColor = Color::clear, mapPathColor = Color::clear, mapPathFilledColor = Color::clear;
    Color StartColor = Color::clear;
    VYKAssetBundleSpriteResourceDefinition mapBackgroundResourceDefinition;
    Color nodeBaseColor = Color::clear, nodeDarkColor = Color::clear, nodeOuterCircleColor = Color::clear;
    Color nodeOutlineColor = Color::clear, nodeOutlineFilledColor = Color::clear;
    Color decorationNodeCenterColor = Color::white, decorationNodeIconLockedColor = Color::white;
    Color decorationNodeIconUnlockedColor = Color::white;
    Color decorationCardBackColor = Color::white, decorationCardBackOutlineColor = Color::white;
    Color decorationHighLightColor = Color::white;
    Color subheaderColor = Color::clear, dividerColor = Color::clear, progressionColor = Color::clear;
    Color buttonColor = Color::clear;

    /// Loaded when it is first asked for; null, which is logged, when it can't be.
    SpritePtr mapBackgroundSprite() const;

private:
    mutable VYKAssetBundleResource<Sprite> mapBackgroundResource;
};
