#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Image;

/// Lets any one of several cats peep over a paper's edge. Its pictures are "FOLDER/CAT.svg" and "FOLDER/CAT_paws.svg".
class PeepingCat : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void DoCreate() override;

private:
    Ref<Image> head, paws;
    std::string folder;
    std::vector<std::string> cats;
};
