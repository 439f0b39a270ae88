#pragma once

#include "foundation/graphics/Color.h"
#include "foundation/graphics/Font.h"
#include "widgets/web/WebAttrib.h"

#include <array>

// The look of one kind of menu row.
struct MenuBrush
{
    enum Role { Closed, Opened, SubClosed, SubOpened, RoleCount };
    void serialize(CArchiveX &archive);

    Color m_backColor, m_borderColor;
    int m_nBoderStyle = 0, m_nBoderWidth = 0;
    Font m_fontSelect;
    Color m_fontColor;
    QString m_strMenuBarFile, m_strMenuHeadFile, m_strMenuArrowFile; // where the designer had the pictures from
    QByteArray m_dataImageMenuBar;                                   // behind the row
    QByteArray m_dataImageMenuHead;                                  // before the row's text
    QByteArray m_dataImageMenuArrow;
};

// The pictures of one menu entry.
class MenuImageInfo : public CObjectX
{
    STORED_CLASS(MenuImageInfo, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    QString m_strMenuKey, m_strMenuPath, m_strDefaultFile, m_strRolloverFile;
    QByteArray m_imageDefault, m_imageRollover;
    int m_nDefaultWidth = 0, m_nDefaultHeight = 0, m_nRolloverWidth = 0, m_nRolloverHeight = 0;
};

// A parameter of one menu entry. It is only read and kept.
class MenuParameter : public CObjectX
{
    STORED_CLASS(MenuParameter, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    QString m_strMenuKey, m_strMenuPath, m_strParameter;
    int m_nLinkType = 0;
};

// The base of the records of menu widgets.
class WebMenuAttrib : public WebAttrib
{
    STORED_CLASS(WebMenuAttrib, WebAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    const MenuBrush &getMenuBrushes(MenuBrush::Role role) const { return m_menubrushes[role]; }
    const QString &menuPath() const { return m_strMenuPath; }
    const CObArray &menuImageInfo() const { return m_oaMenuImageInfo; } // in the order of the covers

private:
    std::array<MenuBrush, MenuBrush::RoleCount> m_menubrushes;
    QString m_strMenuPath = "";
    CObArray m_oaMenuParameter;
    CObArray m_oaBoundsStatus; // only kept: a menu never grows
    CObArray m_oaMenuImageInfo;
};
