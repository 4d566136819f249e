#pragma once

#include "engine/scene/Component.h"
#include "presentation/layouts/KVNLayout.h"
#include "presentation/screens/KVNPresentationParams.h"

class KVNIMultiLayoutElement
{
public:
    virtual ~KVNIMultiLayoutElement() = default;
    /// The devices this variant is made for.
    virtual const KVNLayout& layoutType() const = 0;
};

class KVNIMultiLayoutElementFull : public KVNIMultiLayoutElement
{
public:
    virtual SceneObject* GetPresentationTarget() = 0;
    virtual const KVNPresentationParams* GetPresentationParams() = 0;
    virtual bool isCovering() const = 0;
    virtual bool constrainToSafeArea() const = 0;
};

/// One variant of a screen: its visible parts for, say, phones held upright, and how that variant comes and goes.
class KVNMultiLayoutElementBase : public Component, public KVNIMultiLayoutElementFull
{
public:
    static void DeclareFields(FieldList& fields);

    const KVNLayout& layoutType() const override { return _layoutType; }
    SceneObject* GetPresentationTarget() override { return presentationTarget.get(); }
    const KVNPresentationParams* GetPresentationParams() override;
    bool isCovering() const override { return _isCovering; }
    bool constrainToSafeArea() const override { return _constrainToSafeArea; }

    /// Puts it where its way in ends.
    void ForceElementsToPresented();

private:
    KVNLayout _layoutType;
    Ref<SceneObject> presentationTarget;
    /// May lie on any object; when none are named, those on the target count.
    Ref<KVNPresentationParams> presentationParams;
    bool _isCovering = false;
    bool _constrainToSafeArea = false;
};
