#pragma once

#include "engine/interface/Image.h"
#include "presentation/widgets/KVNHotSwapImageBank.h"
#include "presentation/widgets/KVNHotSwapper.h"

class KVNHotSwapImage : public KVNHotSwapper<SpritePtr, KVNHotSwapImageBank>
{
public:
    static void DeclareFields(FieldList& fields);

    /// The object's own when data names none.
    Ref<Image> targetImage() const;

    using KVNHotSwapper::SwapTo;
    void SwapTo(int index) override;

private:
    Ref<Image> _targetImage;
};

/// A picture and its text together.
class KVNHotSwapTextGraphicPair : public KVNHotSwapper<KVNTextGraphicDefinition, KVNHotSwapTextGraphicDefinitionBank>
{
public:
    static void DeclareFields(FieldList& fields);

    /// The object's own when data names none.
    Ref<KVNTextGraphicPair> targetTextGraphicPair() const;

    using KVNHotSwapper::SwapTo;
    void SwapTo(int index) override;

private:
    Ref<KVNTextGraphicPair> _targetTextGraphicPair;
};
