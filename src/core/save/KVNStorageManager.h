#pragma once

#include <optional>

#include "core/app/KVNSingletonBehaviour.h"
#include "core/save/KVNPrefbook.h"

/// Owns the store that everything is saved in. The application manager decides when.
class KVNStorageManager : public KVNSingletonBehaviour<KVNStorageManager>
{
public:
    KVNPrefbook& prefbook() { return *_prefbook; }

    void DoCreate() override;

private:
    std::optional<KVNPrefbook> _prefbook;
};
