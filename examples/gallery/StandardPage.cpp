/*
 * Carries two values, a move count and a player's name, between the header, a message box and the
 * results screen. DoStart adds a header field for each, and the operations that buttons name later
 * address these fields by the same HeaderField keys. The name is changed only by the box's Done
 * button, and the results screen reads both values when it opens.
 */
#include "gallery/StandardPage.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "engine/data/Fields.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/header/VYKHeaderController.h"
#include "standard/results/VYKResultsController.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(StandardPage);

namespace
{
enum HeaderField
{
    Moves,
    Name
};

// Looks the header up anew on each call, so no reference is kept between operations. It counts on
// at least one header under the UI root.
VYKHeaderController& Header()
{
    return *StandardUI().GetUiRoot().object().GetComponentsInChildren<VYKHeaderController>().at(0);
}

// The lambda cuts off the fraction of the value on its way up: 41.9 reads as "41".
std::shared_ptr<const VYKResultsTweenedValue> Number(int value)
{
    return std::make_shared<VYKResultsTweenedValue>(
        static_cast<float>(value), [](float shown) { return std::to_string(static_cast<int>(shown)); });
}
}  // namespace

void StandardPage::DeclareFields(FieldList& fields)
{
    fields.Need("questionPath", &StandardPage::questionPath);
    fields.AddOperation("CountMove", &StandardPage::CountMove);
    fields.AddOperation("AskForName", &StandardPage::AskForName);
    fields.AddOperation("ShowResults", &StandardPage::ShowResults);
}

void StandardPage::DoStart()
{
    Header().AddField(Moves, "Moves", "0");
    Header().AddField(Name, "Name", playerName);
    Header().SetStatsContainerVisiblity(/*show*/ true, /*animate*/ true);
}

void StandardPage::CountMove()
{
    Header().SetFieldValue(Moves, std::to_string(++numMoves));
}

void StandardPage::AskForName()
{
    auto& box = StandardUI().InstantiateMultiLayoutUI<VYKMessageBoxController>(questionPath);
    // The lambdas run after this method has returned. What they capture is the instantiated view
    // behind the reference, not a local, so they need that view to be alive.
    const auto take = [this, &box]
    {
        playerName = box.GetInputFieldText();
        Header().SetFieldValue(Name, playerName);
    };
    // An empty text locks the Done button and shows the error; "Bob" does the reverse.
    const auto check = [&box](const std::string& text)
    {
        box.SetButton1Interactable(!text.empty());
        box.SetInputErrorTextActive(text.empty());
    };
    // The result replaces the typed character: "7" gives an empty string, "a" comes back
    // unchanged.
    const auto noDigits = [](const std::string&, std::size_t, const std::string& character)
    { return character.find_first_of("0123456789") == std::string::npos ? character : std::string(); };

    box.SetTitle("Who plays?").SetButton1(LocKey::VYK_DONE, take, ButtonColor::Green);
    box.SetInputField(InputField::ContentType::Standard, check);
    box.SetInputFieldCustomValidation(noDigits);
    box.SetInputFieldCharacterLimit(12);
    box.SetInputErrorText("A name has at least one letter");
    // Set after the check and the error text, and with the callback on, so that the button and the
    // error already fit the first text.
    box.SetInputFieldText(playerName, /*invokeOnValueChanged*/ true);
    box.SetInputFieldActive(true);
    StandardUI().ShowView(box);
}

void StandardPage::ShowResults()
{
    VYKResultsController& results = StandardUI().ShowResultsScreen();
    results.SetHeaderText(LocKey::VYK_CONGRATULATIONS_HEADER);
    // Two moves are no high score, three are; the icon below follows the same test.
    results.SetSubHeaderText("A new record!", /*isNewHighScore*/ numMoves > 2);
    results.SetInfoText(playerName);
    results.SetResultIcon(numMoves > 2 ? VYKResultIcons::JeweledCrown : VYKResultIcons::Crown);
    results.InsertTableEntries({.leftColumnTitle = "Now",
        .rightColumnTitle = "Best",
        .resultRows = {{"Moves", Number(numMoves), Number(42)}, {"Time", "1:20", "0:59"}}});
    results.SetupButtonOne(LocKey::VYK_CLOSE, [] { StandardUI().DismissResultsScreen(); });
    results.SetupButtonTwo(LocKey::VYK_NEW_DEAL,
        [this]
        {
            // CountMove adds one before it shows the number, so -1 becomes 0 in the field and in
            // the header alike.
            numMoves = -1;
            CountMove();
            StandardUI().DismissResultsScreen();
        });
}
