#include "presentation/widgets/KVNHotSwapImage.h"

#include <algorithm>

#include "core/flow/KVNLogger.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(KVNHotSwapImage);

void KVNHotSwapImage::DeclareFields(FieldList& fields)
{
    fields.Add("bank", &KVNHotSwapImage::_bank);
    fields.Add("targetImage", &KVNHotSwapImage::targetImage);
}

void KVNHotSwapImage::SetBank(std::vector<SpritePtr> bank)
{
    _bank = std::move(bank);
    currentHotSwapIndex = std::clamp(currentHotSwapIndex, 0, std::max(0, static_cast<int>(_bank.size()) - 1));
}

void KVNHotSwapImage::SwapTo(int index)
{
    if (!targetImage)
        targetImage = GetComponent<Image>();
    if (!targetImage || index < 0 || index >= static_cast<int>(_bank.size()))
        return KVNLogger::LogErrorFormat(
            "{0} can not swap to index {1}. Make sure the index is in range and it is setup for hotswapping!",
            object().name, index);
    targetImage->SetSprite(_bank[static_cast<std::size_t>(index)]);
    currentHotSwapIndex = index;
}
