/*
 * Carries out the change from one board to the next as two timed animations that share a travel
 * direction and a cat count taken from the view. The outro fixes its leaps when it is made, then
 * moves the cats, the bar's alpha and the board from them in Show(). The intro brings the board in
 * from the opposite edge and fades the cats in after it. Both work out their length and the screen
 * size at construction, while Show() reads the other parameters afresh.
 */
#include "board/animations/NimbrelGameViewAnimLevelDeal.h"

#include "board/NimbrelGameView.h"
#include "engine/Engine.h"

namespace
{
Vector2 ScreenSize()
{
    const Screen& screen = Engine::instance().screen();
    return {screen.width(), screen.height()};
}

/// Boards travel where the bar is not in their way: leftwards on an upright screen, else downwards.
Vector2 TravelDirection(Vector2 screenSize)
{
    // A square screen counts as upright. One component is zero, so that a product with the screen
    // size moves the board along one axis only.
    return screenSize.y < screenSize.x ? Vector2(0, -1) : Vector2(-1, 0);
}

float OutroDuration(const NimbrelGameViewAnimParameters& parameters)
{
    return parameters.dealOutroBoardAnimDelay + parameters.dealOutroBoardAnimDuration +
           parameters.dealOutroCatAnimDuration;
}

// With the default values cat 0 starts at 0.4 s, when the board has arrived, and cat 5 at 0.4 + 5
// * 0.04 = 0.6 s.
float FadeDelayOf(int catIndex, const NimbrelGameViewAnimParameters& parameters)
{
    return parameters.dealIntroBoardAnimDuration + parameters.dealIntroPerCatFadeDelay * static_cast<float>(catIndex);
}
}  // namespace

NimbrelGameViewAnimLevelDealOutro::NimbrelGameViewAnimLevelDealOutro(const NimbrelGameView& view, float barAlpha)
    : NimbrelGameViewAnimLevelDeal(OutroDuration(view.animationParameters())), view(view), barAlpha(barAlpha),
      screenSize(ScreenSize())
{
    for (int catIndex = 0; catIndex < view.numCats(); ++catIndex)
        if (!view.IsCatInBar(catIndex))
            leaps.push_back(LeapOf(catIndex));
}

/// Off the screen, on the side of the board on which the cat lies.
NimbrelGameViewAnimLevelDealOutro::Leap NimbrelGameViewAnimLevelDealOutro::LeapOf(int catIndex) const
{
    const KVN2DBoolArray& shape = view.gameModel()->GetCatShapeForCatIndex(catIndex);
    const Vector2 size = Vector2(view.GetCatBoardScale()) * Vector2(shape.width(), shape.height());
    const Vector3 from = view.GetRestingPlace(catIndex).position;
    const Vector2 fromMiddle = Vector2(from) + Vector2(size.x, -size.y) / 2.0f - view.board().GetBoardMidPoint();

    const int axis = TravelDirection(screenSize).x != 0 ? 0 : 1;
    Vector3 to = from;
    // The target is a place and not an offset: a cat 200 wide on a screen 1000 wide goes to 1200
    // or -1200. One whose middle is exactly the board's goes to the positive side.
    to[axis] = (fromMiddle[axis] < 0 ? -1.0f : 1.0f) * (size[axis] + screenSize[axis]);
    return {catIndex, from, to};
}

void NimbrelGameViewAnimLevelDealOutro::Show()
{
    const NimbrelGameViewAnimParameters& parameters = view.animationParameters();
    const float catsProgress = Progress(0, parameters.dealOutroCatAnimDuration);
    for (const Leap& leap : leaps)
        view.CatAt(leap.catIndex)
            .object()
            .SetPosition(glm::mix(leap.from, leap.to, EaseValue(parameters.dealOutroCatAnimEasing, catsProgress)));
    // The fade starts from the alpha that the bar had, so a bar already at 0.4 goes on from there
    // instead of flaring up.
    view.FadeBar(barAlpha * (1 - EaseValue(parameters.dealOutroCatFadeEasing, catsProgress)));

    const float way = EaseValue(parameters.dealOutroBoardAnimEasing,
        Progress(parameters.dealOutroBoardAnimDelay, parameters.dealOutroBoardAnimDuration));
    view.board().object().SetLocalPosition(Vector3(TravelDirection(screenSize) * screenSize * way, 0));
}

NimbrelGameViewAnimLevelDealIntro::NimbrelGameViewAnimLevelDealIntro(const NimbrelGameView& view)
    : NimbrelGameViewAnimLevelDeal(FadeDelayOf(view.numCats() - 1, view.animationParameters()) +
                                   view.animationParameters().dealIntroCatFadeDuration),
      view(view), screenSize(ScreenSize())
{
    // Sets the first picture at once, or the board and its cats could be seen in place before they
    // come in.
    Show();
}

void NimbrelGameViewAnimLevelDealIntro::Show()
{
    const NimbrelGameViewAnimParameters& parameters = view.animationParameters();
    const float slide = Progress(0, parameters.dealIntroBoardAnimDuration);
    // The end is an exact zero whatever the easing yields there, so the board comes to rest
    // exactly at its origin.
    const float wayLeft = slide < 1 ? 1 - EaseValue(parameters.dealIntroBoardAnimEasing, slide) : 0;
    view.board().object().SetLocalPosition(Vector3(-TravelDirection(screenSize) * screenSize * wayLeft, 0));

    for (int catIndex = 0; catIndex < view.numCats(); ++catIndex)
    {
        const float fade = Progress(FadeDelayOf(catIndex, parameters), parameters.dealIntroCatFadeDuration);
        view.CatAt(catIndex).SetAlpha(fade);
        view.catBar().SetMeshAlpha(catIndex, EaseValue(parameters.dealIntroCatFadeEasing, fade));
    }
}
