#pragma once

#include "engine/roles/PlaceFinder.h"
#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Label.h"
#include "widgets/map/place/PlaceTracker.h"
#include "widgets/map/place/VxAddress.h"

// Shows a place as text: where the device is, or the position or address that it gets as its value.
class LocAddr : public Label, public PlaceWidget, private PlaceTracker::Owner
{
    STORED_CLASS(LocAddr, Label)
public:
    QString getContentString(bool includePrefix) const override;
    void setContentString(const QString &text, bool changeFlag) override;
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    void loadEnding() override;
    void setRunmode() override;
    void initControl() override;
    void closeAtom() override { m_tracker.close(); }
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

    std::optional<Place> getAddress() const override;
    int getDispleyType() const override;

private:
    using Fix = PlaceTracker::Fix;

    const LocAddrAttrib &rules() const override;
    Fix position() const override;
    void moved(const Fix &fix) override;
    void positionFailed() override;
    void addressAnswered(const plat::Location::Address *address) override;
    void permissionAnswered(bool allowed) override;

    bool usesGeocoderClient() const;
    void takeResult(const std::optional<VxAddress> &found);
    void findPlace(const QString &text);
    void takeValue(const QString &text);
    void forgetPlace();
    bool hasColumn() const; // in the form's record
    bool showsKnownPlace() const;
    void showStored(const QString &text);
    void setPosition(const Fix &fix);
    void locate(const Fix &fix); // also asks the device for the address
    void showFailure(const char *textKey);
    void showPlace();
    void displayValue(); // the formulas run after that

    // LocAddrScript.cpp
    ScriptResult get_PlaceProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_PlaceProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult get_ListenProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_ListenProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_Action(int id, const CVarArrayX &args, VariantX &value);

    static const ScriptMember<LocAddr> s_members[];
    static const ScriptAction<LocAddr> s_actions[];
    QString m_strLocValue = "";
    VxAddress m_objAddress;
    bool m_bHasPlace = true;  // false after a look-up that found none: the record is empty then
    bool m_bIsStored = false; // the place is that of the record's text, and nobody has set another one
    PlaceTracker m_tracker{*this};
};
