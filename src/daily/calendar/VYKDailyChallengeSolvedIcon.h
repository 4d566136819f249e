#pragma once

#include "content/loading/KVNAsset.h"
#include "engine/pictures/Sprite.h"
#include "engine/scene/Component.h"

class Image;
class RawImage;
struct VYKDailyChallengeDayRecord;

/// Shows how the selected day stands: unsolved, solved late, or solved on time.
class VYKDailyChallengeSolvedIcon : public Component
{
public:
    virtual void SetStatus(const VYKDailyChallengeDayRecord& record) = 0;
    virtual void UnloadResources() = 0;
};

/// Shows how the selected day stands with three pictures that the screen's file names.
class VYKDailyChallengeSolvedIconImage : public VYKDailyChallengeSolvedIcon
{
public:
    static void DeclareFields(FieldList& fields);

    void SetStatus(const VYKDailyChallengeDayRecord& record) override;
    void UnloadResources() override {}

private:
    Ref<Image> image;
    SpritePtr solvedImage, solvedJeweledImage, unsolvedImage;
};

/// Shows how the selected day stands with the manager's pictures, of which it loads one at a time.
class VYKDailyChallengeSolvedIconRawImage : public VYKDailyChallengeSolvedIcon
{
public:
    static void DeclareFields(FieldList& fields);

    void SetStatus(const VYKDailyChallengeDayRecord& record) override;
    void UnloadResources() override;

    void DoDestroy() override { UnloadResources(); }

private:
    Ref<RawImage> image;
    KVNAssetPtr<Texture> dayStatusAsset;
};
