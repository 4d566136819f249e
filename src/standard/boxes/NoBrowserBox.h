#pragma once

#include "engine/system/ScreenCover.h"

class Label;

/// Shows an address that no browser takes, and copies it. It covers whatever is on the screen, be it the consent
/// question or an advertisement, and the game pauses as it does behind a browser.
class NoBrowserBox : public ScreenCover
{
public:
    static void DeclareFields(FieldList& fields);

    static void Show(const std::string& page);

    void DoBackKey() override { Close(); }

private:
    void Close();

    Ref<Label> addressLabel;
};
