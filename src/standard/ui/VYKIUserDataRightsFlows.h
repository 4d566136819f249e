#pragma once

/// What the rows of the data-rights list start.
class VYKIUserDataRightsFlows
{
public:
    virtual ~VYKIUserDataRightsFlows() = default;

    virtual void BeginPortabilityRequestFlow() = 0;
    virtual void BeginDeleteMyDataFlow() = 0;
    /// For players under GDPR.
    virtual void BeginRevocationRequestFlow() = 0;
    /// For players under CCPA.
    virtual void ShowCaliforniaRightsPopup() = 0;
};
