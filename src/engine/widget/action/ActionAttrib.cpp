#include "engine/widget/action/ActionAttrib.h"

#include "engine/widget/action/ActionType.h"
#include "foundation/archive/CArchiveX.h"

#include <iterator>

namespace {

const int actionTypes[] = {
    // by the code that forms store
    1,  2,  4,  15, 5,  6,  7,  8,  9,  10, 11, 16, 17, 18, 19, 20, 3,  23, 24, 25, 28, 30, 31, 32,
    33, 34, 35, 36, 37, 38, 39, 40, 41, 42, 43, 44, 45, 52, 53, 54, 55, 56, 57, 22, 58, 59, 60,
};
static_assert(std::size(actionTypes) == 47);

} // namespace

void ActionAttrib::serialize(CArchiveX &archive)
{
    LabelAttrib::serialize(archive);
    m_nActionTypeValue = archive.toInt();
    m_nJobLevel = archive.toInt();
    m_nDocLevel = archive.toInt();
    m_strGroupLevel = archive.toStringX();
    m_strJobContent = archive.toStringX();
    m_strMessage = archive.toStringX();
    m_strFlagSet = archive.toStringX();
    m_strProgramExe = archive.toStringX();
    setTitle(archive.toStringX());

    const int options = archive.toUInt();
    m_bFormInput = options & 0x1;
    m_bFormSearch = options & 0x2;
    m_bFormPopup = options & 0x4;
    m_bDataReUpdate = options & 0x8;
    m_bSearch = options & 0x10;
    m_bPrint = options & 0x20;
    m_bAfterDelete = options & 0x40;
    m_bAfterSave = options & 0x80;
    m_bSendToParent = options & 0x100;
    m_bButtonBorder = options & 0x200;
    m_bPrintSelectLine = options & 0x400;
    m_bCheckForeignKey = options & 0x800;
    m_bUseMenu = options & 0x1000;
    m_bExcuteInit = options & 0x2000;
    m_bAfterSaveIncrease = options & 0x8000;
    m_bExcelUTF8 = options & 0x10000;
    m_bIconButton = options & 0x20000;

    const int type = getActionType();
    if (archive.getVersion("__CAtom") >= 101) {
        m_strMessageUrl = archive.toStringX();
        m_strImageUrl = archive.toStringX();
        archive.toStringX(); // two texts without a use
        archive.toStringX();
    }
    const int version = archive.getVersion("__CAttrib");
    if (version >= 106) {
        m_strBookPageNumber = archive.toStringX();
        m_strMapPackageName = archive.toStringX();
        m_strUserPwd = archive.toStringX();
        m_strUserDep = archive.toStringX();
        m_strLoginSuccess = archive.toStringX();
    }
    if (version >= 121)
        m_nRolloverKey = archive.toInt();
    if (version >= 128 && type == ActionType::ChartScreen) {
        m_strChartTitle = archive.toStringX();
        m_oaChartItems->serialize(archive);
        m_bAlignment = archive.toBoolean();
        m_strAlignmentName = archive.toStringX();
        m_nAlignmentMethod = archive.toInt();
    }
    const int bookVersion = archive.getVersion("__CEBookAttrib");
    if (bookVersion >= 106 && type == ActionType::CourseStudy)
        m_courseStudyInfo.serialize(archive);
    if (bookVersion >= 108) {
        m_strConditionOperate = archive.toStringX();
        m_oaConditionOperate.serialize(archive);
    }
    serializeDetails(archive, type);
}

void ActionAttrib::serializeDetails(CArchiveX &archive, int type)
{
    if (type == ActionType::OpenUrl)
        m_urlLinkInfo.serialize(archive);
    else if (type == ActionType::Share)
        m_shareButtonInfo.serialize(archive);
    else if (type == ActionType::PostalCode)
        m_postalCodeButtonInfo.serialize(archive);
    else if (type == ActionType::Contact)
        m_contactButtonInfo.serialize(archive);
    if (m_bIconButton) {
        m_nIconImageKey = archive.toInt();
        m_nIconImageAlign = archive.toInt();
        m_nIconImageMargin = archive.toInt();
    }
    constexpr int Report = 31;
    if (type == Report && archive.getVersion("__CActionAttrib") >= 100)
        m_reportButtonInfo.serialize(archive);
}

void ActionAttrib::copyStruct(const Attrib *source)
{
    LabelAttrib::copyStruct(source);
    const auto *other = dynamic_cast<const ActionAttrib *>(source);
    if (!other)
        return;
    m_nActionTypeValue = other->m_nActionTypeValue;
    m_bFormInput = other->m_bFormInput;
    m_bFormSearch = other->m_bFormSearch;
    m_bFormPopup = other->m_bFormPopup;
    m_bSearch = other->m_bSearch;
    m_bAfterSave = other->m_bAfterSave;
    m_bSendToParent = other->m_bSendToParent;
    m_strChartTitle = other->m_strChartTitle;
    m_oaChartItems = other->m_oaChartItems;
    m_bCheckForeignKey = other->m_bCheckForeignKey;
    m_strMessage = other->m_strMessage;
    m_nRolloverKey = other->m_nRolloverKey;
    m_bUseMenu = other->m_bUseMenu;
    m_nJobLevel = other->m_nJobLevel;
    m_nDocLevel = other->m_nDocLevel;
    m_strGroupLevel = other->m_strGroupLevel;
    m_strJobContent = other->m_strJobContent;
    m_strFlagSet = other->m_strFlagSet;
    m_strProgramExe = other->m_strProgramExe;
    m_bDataReUpdate = other->m_bDataReUpdate;
    m_bPrint = other->m_bPrint;
    m_bAfterDelete = other->m_bAfterDelete;
    m_bButtonBorder = other->m_bButtonBorder;
    m_bPrintSelectLine = other->m_bPrintSelectLine;
    m_strMapPackageName = other->m_strMapPackageName;
    m_strUserPwd = other->m_strUserPwd;
    m_strUserDep = other->m_strUserDep;
    m_strLoginSuccess = other->m_strLoginSuccess;
    m_strLoginFail = other->m_strLoginFail;
    m_bAlignment = other->m_bAlignment;
    m_strAlignmentName = other->m_strAlignmentName;
    m_nAlignmentMethod = other->m_nAlignmentMethod;
    m_nIconImageKey = other->m_nIconImageKey;
    m_nIconImageAlign = other->m_nIconImageAlign;
    m_nIconImageMargin = other->m_nIconImageMargin;
}

int ActionAttrib::getActionType() const
{
    const bool isKnown = m_nActionTypeValue >= 0 && m_nActionTypeValue < int(std::size(actionTypes));
    return isKnown ? actionTypes[m_nActionTypeValue] : -1;
}
