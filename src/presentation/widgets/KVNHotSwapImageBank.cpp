#include "presentation/widgets/KVNHotSwapImageBank.h"

#include <nlohmann/json.hpp>

#include "engine/data/ValueTypes.h"
#include "engine/files/Assets.h"

std::shared_ptr<const KVNHotSwapImageBank> KVNHotSwapImageBank::Load(const std::string& path)
{
    auto bank = std::make_shared<KVNHotSwapImageBank>();
    bank->ReadItems(path);
    return bank;
}

void KVNHotSwapImageBank::ReadItems(const std::string& path)
{
    try
    {
        const auto paths = Json::parse(Assets::Read(path)).at("items").get<std::vector<std::string>>();
        if (!items.empty() && paths.size() != items.size())
            throw std::runtime_error("Expected " + std::to_string(items.size()) + " pictures");
        items.clear();
        for (const std::string& item : paths)
            items.push_back(Sprite::Load(item));
    }
    catch (const std::exception& problem)
    {
        throw FieldError("Picture bank " + path + ": " + problem.what());
    }
}
