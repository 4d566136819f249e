#include "presentation/widgets/KVNHotSwapImage.h"

#include <algorithm>

#include "core/flow/KVNLogger.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(KVNHotSwapImage);

void KVNHotSwapImage::DeclareFields(FieldList& fields)
{
    fields.Add("bank", &KVNHotSwapImage::_bank);
    fields.Add("targetImage", &KVNHotSwapImage::_targetImage);
}

void KVNHotSwapImage::SetBank(std::shared_ptr<const KVNHotSwapImageBank> bank)
{
    _bank = std::move(bank);
    currentHotSwapIndex = _bank ? std::min(currentHotSwapIndex, std::max(0, _bank->Count() - 1)) : 0;
}

Ref<Image> KVNHotSwapImage::targetImage() const
{
    return _targetImage ? _targetImage : Ref<Image>(GetComponent<Image>());
}

void KVNHotSwapImage::SwapTo(int index)
{
    const Ref<Image> image = targetImage();
    if (!image || !_bank || index < 0 || index >= _bank->Count())
        return KVNLogger::LogErrorFormat(
            "{0} can not swap to index {1}. Make sure the index is in range and it is setup for hotswapping!",
            object().name, index);
    image->SetSprite((*_bank)[index]);
    currentHotSwapIndex = index;
}
