#pragma once

#include "engine/interface/Layout.h"
#include "engine/scene/ComponentClass.h"

/// Says how much room its object gets in a layout group, whatever the other components on it would like. Negative
/// values leave it to them.
class LayoutElement : public Component, public HasLayoutSize
{
public:
    static void DeclareFields(FieldList& fields);

    float minWidth() const { return _minWidth; }
    float minHeight() const { return _minHeight; }
    float preferredWidth() const { return _preferredWidth; }
    float preferredHeight() const { return _preferredHeight; }
    float flexibleWidth() const { return _flexibleWidth; }
    float flexibleHeight() const { return _flexibleHeight; }
    void SetMinWidth(float value) { Set(_minWidth, value); }
    void SetMinHeight(float value) { Set(_minHeight, value); }
    void SetPreferredWidth(float value) { Set(_preferredWidth, value); }
    void SetPreferredHeight(float value) { Set(_preferredHeight, value); }
    void SetFlexibleWidth(float value) { Set(_flexibleWidth, value); }
    void SetFlexibleHeight(float value) { Set(_flexibleHeight, value); }

    /// Layout groups pass the object over and leave it where it is.
    bool ignoresLayout() const { return _ignoresLayout; }
    void SetIgnoresLayout(bool ignoresLayout);

    LayoutSize MeasureAlong(int axis) override;
    void DoEnable() override;
    void DoDisable() override;

private:
    void Set(float& field, float value);

    float _minWidth = -1, _minHeight = -1;
    float _preferredWidth = -1, _preferredHeight = -1;
    float _flexibleWidth = -1, _flexibleHeight = -1;
    bool _ignoresLayout = false;
};
