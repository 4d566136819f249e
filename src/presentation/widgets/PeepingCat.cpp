/*
 * Picks one cat at random on creation and loads its two pictures. Without cats, both images keep
 * what they have.
 */
#include "presentation/widgets/PeepingCat.h"

#include "engine/basics/Random.h"
#include "engine/data/Fields.h"
#include "engine/interface/Image.h"

REGISTER_COMPONENT(PeepingCat);

void PeepingCat::DeclareFields(FieldList& fields)
{
    fields.Need("head", &PeepingCat::head);
    fields.Need("paws", &PeepingCat::paws);
    fields.Add("folder", &PeepingCat::folder);
    fields.Add("cats", &PeepingCat::cats);
}

void PeepingCat::DoCreate()
{
    if (cats.empty())
        return;
    // Drawn once for both pictures, so that head and paws belong to the same cat.
    const std::string path = folder + "/" + cats[Random::Int(0, static_cast<int>(cats.size()))];
    head->SetSprite(Sprite::Load(path + ".svg"));
    paws->SetSprite(Sprite::Load(path + "_paws.svg"));
}
