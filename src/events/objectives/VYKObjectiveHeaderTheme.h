#pragma once

#include "content/loading/VYKAssetBundleResource.h"
#include "engine/data/DataObject.h"

/// The decorations left and right of the objective in the header.
class VYKObjectiveHeaderTheme : public DataObject
{
public:
    static void DeclareFields(FieldList& fields);

    // Loaded when they are first asked for; null, which is logged, when they can't be.
    SpritePtr headerDecorationLeft() const;
    SpritePtr headerDecorationRight() const;

private:
    VYKAssetBundleSpriteResourceDefinition headerDecorationLeftResourceDefinition,
        headerDecorationRightResourceDefinition;
    mutable VYKAssetBundleResource<Sprite> headerDecorationLeftResource, headerDecorationRightResource;
};
