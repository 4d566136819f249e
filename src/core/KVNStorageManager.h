#pragma once

#include <optional>

#include "core/KVNPrefbook.h"
#include "core/KVNSingletonBehaviour.h"

/// Owns the store that everything is saved in. The application manager decides when.
class KVNStorageManager : public KVNSingletonBehaviour<KVNStorageManager>
{
public:
    KVNPrefbook& prefbook() { return *_prefbook; }

    void DoCreate() override;

private:
    std::optional<KVNPrefbook> _prefbook;
};
