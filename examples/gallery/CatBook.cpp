/*
 * Ties a row of buttons to one portrait. A tap swaps the portrait to the button's index; a long
 * press blocks input and names the cat in the shared banner, whose callback lifts the block.
 */
#include "gallery/CatBook.h"

#include "standard/hints/VYKHintsBannerController.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(CatBook);

void CatBook::DeclareFields(FieldList& fields)
{
    fields.Need("cats", &CatBook::cats);
    fields.Need("portrait", &CatBook::portrait);
    fields.Need("blocker", &CatBook::blocker);
}

void CatBook::DoStart()
{
    for (int cat = 0; cat < std::ssize(cats); ++cat)
    {
        KVNLongPressSkribButton& button = *cats[static_cast<std::size_t>(cat)];
        button.onClick.AddListener([this, cat] { portrait->SwapTo(cat); });
        button.onLongPress.AddListener([this, cat] { Tell(cat); });
    }
    portrait->SwapTo(0);
}

void CatBook::Tell(int cat)
{
    const auto& portraits = portrait->bank();
    // With four portraits a fifth button says nothing. This has to come before BlockInput, or
    // input would stay blocked.
    if (!portraits || cat >= portraits->Count())
        return;
    blocker->BlockInput();
    const Phrase name = (*portraits)[cat].text;
    VYKHintsBannerController& banner = VYKStandardUIManager::vykInstance()->GetHintBanner();
    // The phrase keeps its own copy of the name, because the local one ends with this method.
    banner.ShowBannerWithText(Phrase([name] { return name.Say() + " purrs."; }), /*fadeInDuration*/ 0.3f,
        /*showTime*/ 1.5f, /*fadeOutDuration*/ 0.3f,
        WhileAlive(this,
            [this, &banner]
            {
                banner.CancelHintUI();
                blocker->UnblockInput();
            }));
}
