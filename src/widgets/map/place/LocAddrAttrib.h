#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

// The record of the widget that shows a place.
class LocAddrAttrib : public InputScndAttrib
{
    STORED_CLASS(LocAddrAttrib, InputScndAttrib)
public:
    enum DisplayType { Coordinates, Address, PostalCode, AdmcodeAddress, LotAddress, RoadAddress };

    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    bool followsDevice() const { return m_nLocType == 0; }     // false: the widget's value names the place
    int locDisplayType() const { return m_nLocDisplayType; }   // other numbers show the address
    int refreshDistance() const { return m_nRefreshDistance; } // metres
    void setRefreshDistance(int metres) { m_nRefreshDistance = metres; }
    int refreshTime() const { return m_nRefreshTime; } // seconds
    void setRefreshTime(int seconds) { m_nRefreshTime = seconds; }
    bool disableListen() const { return m_bDisableListen; } // one fix, and no timer
    void setDisableListen(bool disable) { m_bDisableListen = disable; }

private:
    int m_nLocType = 0;
    int m_nLocDisplayType = Coordinates;
    int m_nRefreshDistance = 0;
    int m_nRefreshTime = 0;
    bool m_bDisableListen = false;
};
