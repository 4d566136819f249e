#pragma once

#include "presentation/layouts/KVNMultiLayoutView.h"
#include "standard/log/VYKLogViewElements.h"

/// Lists log lines, for developers with a device in their hand: to search them and to send them by e-mail. Who opens it
/// says where the lines come from, and dismisses it when Done is pressed; then it destroys itself.
class VYKLogViewController : public KVNMultiLayoutView<VYKLogViewElements>
{
public:
    /// What is sent: newest lines count most, so a mail that grows too long loses its end.
    static std::string ComposeEmail(const std::vector<std::string>& logStatements);

    /// Oldest first. Asked each time the view is shown; without it the view opens empty.
    std::function<std::vector<std::string>()> readLog;
    std::function<void()> delOnDoneButtonPressed;

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void Close() override { OnDoneButtonPressed(); }
    bool IsCovering() override { return true; }
    void ViewWillBeShown() override;
    void ViewWasDismissed() override { object().Destroy(); }

private:
    void OnDoneButtonPressed();
    void OnClearButtonPressed();
    void OnEmailButtonPressed();
    void OnSearchButtonPressed();
    void LoadEntries();

    std::vector<std::string> logStatements;
};
