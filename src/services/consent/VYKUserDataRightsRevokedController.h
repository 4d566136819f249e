#pragma once

#include "engine/text/Phrase.h"
#include "services/consent/VYKUserDataRightsScreen.h"

class Label;

class VYKUserDataRightsRevokedElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    void SetTitleText(const Phrase& text);
    void SetMainText(const Phrase& text);

private:
    Ref<Label> titleText, mainText;
};

/// The last screen of a player whose data is gone. It has no button and stays until the game is closed.
class VYKUserDataRightsRevokedController : public VYKUserDataRightsScreen<VYKUserDataRightsRevokedElements>
{
public:
    void SetTitleText(const Phrase& text);
    void SetMainText(const Phrase& text);
};
