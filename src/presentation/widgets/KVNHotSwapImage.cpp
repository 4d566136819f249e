/*
 * Puts a bank's item on an image, or on a picture with its text. Both classes work alike: SwapTo
 * finds the target, Take checks target, bank and index and hands back the item, and the target
 * gets it.
 */
#include "presentation/widgets/KVNHotSwapImage.h"

#include "engine/data/Fields.h"

REGISTER_COMPONENT(KVNHotSwapImage);
REGISTER_COMPONENT(KVNHotSwapTextGraphicPair);

void KVNHotSwapImage::DeclareFields(FieldList& fields)
{
    fields.Add("bank", &KVNHotSwapImage::_bank);
    fields.Add("targetImage", &KVNHotSwapImage::_targetImage);
}

Ref<Image> KVNHotSwapImage::targetImage() const
{
    // Looked up anew at each call and not stored, so a component that is added later is found too.
    return _targetImage ? _targetImage : Ref<Image>(GetComponent<Image>());
}

void KVNHotSwapImage::SwapTo(int index)
{
    const Ref<Image> image = targetImage();
    // Take remembers the index only if it succeeds. A missing image must therefore be told to it,
    // or the index would change with nothing shown.
    if (const SpritePtr* sprite = Take(index, /*hasTarget*/ static_cast<bool>(image)))
        image->SetSprite(*sprite);
}

void KVNHotSwapTextGraphicPair::DeclareFields(FieldList& fields)
{
    fields.Add("bank", &KVNHotSwapTextGraphicPair::_bank);
    fields.Add("targetTextGraphicPair", &KVNHotSwapTextGraphicPair::_targetTextGraphicPair);
}

Ref<KVNTextGraphicPair> KVNHotSwapTextGraphicPair::targetTextGraphicPair() const
{
    return _targetTextGraphicPair ? _targetTextGraphicPair
                                  : Ref<KVNTextGraphicPair>(GetComponent<KVNTextGraphicPair>());
}

void KVNHotSwapTextGraphicPair::SwapTo(int index)
{
    const Ref<KVNTextGraphicPair> pair = targetTextGraphicPair();
    if (const KVNTextGraphicDefinition* definition = Take(index, /*hasTarget*/ static_cast<bool>(pair)))
        pair->SetImageAndText(*definition);
}
