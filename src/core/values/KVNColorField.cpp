#include "core/values/KVNColorField.h"

#include "engine/data/Json.h"
#include "engine/files/Assets.h"

std::shared_ptr<const KVNColorSO> KVNColorSO::Load(const std::string& path)
{
    auto color = std::make_shared<KVNColorSO>();
    if (!ReadJsonText(*color, Assets::Read(path)))
        throw FieldError(path + " holds no colour");
    return color;
}
