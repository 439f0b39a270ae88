#pragma once

#include "engine/widget/action/ActionDetails.h"
#include "engine/widget/action/EBookCourseStudyInfo.h"
#include "engine/widget/bases/LabelAttrib.h"

// The record of an action button: what it does, who may press it, and the details of its action.
class ActionAttrib : public LabelAttrib
{
    STORED_CLASS(ActionAttrib, LabelAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    int getActionType() const; // -1: unknown
    int actionTypeValue() const { return m_nActionTypeValue; }
    void setActionTypeValue(int code) { m_nActionTypeValue = code; }
    const QString &message() const { return m_strMessage; } // asked before the action, or shown after it
    void setMessage(const QString &message) { m_strMessage = message; }

    // Who may press the button
    int jobLevel() const { return m_nJobLevel; }
    void setJobLevel(int level) { m_nJobLevel = level; }
    int docLevel() const { return m_nDocLevel; }
    void setDocLevel(int level) { m_nDocLevel = level; }
    const QString &groupLevel() const { return m_strGroupLevel; }
    void setGroupLevel(const QString &level) { m_strGroupLevel = level; }

    // Forms and records
    bool isFormInput() const { return m_bFormInput; }
    bool isFormSearch() const { return m_bFormSearch; }
    bool isFormPopup() const { return m_bFormPopup; }
    bool isSendToParent() const { return m_bSendToParent; } // closing hands values to the calling form
    void setIsSendToParent(bool send) { m_bSendToParent = send; }
    const QString &BookPageNumber() const { return m_strBookPageNumber; }
    bool isAfterSave() const { return m_bAfterSave; } // the form keeps its values after a save
    void setIsAfterSave(bool keep) { m_bAfterSave = keep; }
    bool isAfterSaveIncrease() const { return m_bAfterSaveIncrease; }
    bool isCheckForeignKey() const { return m_bCheckForeignKey; } // a search begins like a save
    bool isPrint() const { return m_bPrint; }                     // a list may be exported

    // Look
    bool isUseMenu() const { return m_bUseMenu; } // also in the form's menu
    int rolloverKey() const { return m_nRolloverKey; }
    void setRolloverKey(int key) { m_nRolloverKey = key; }
    bool isIconButton() const { return m_bIconButton; }
    int IconImageKey() const { return m_nIconImageKey; }
    int IconImageAlign() const { return m_nIconImageAlign; } // 0 left, 1 above, 2 right, 3 below the title
    int IconImageMargin() const { return m_nIconImageMargin; }

    // Details of single actions
    const QString &messageUrl() const { return m_strMessageUrl; }
    const QString &imageUrl() const { return m_strImageUrl; }
    const QString &mapPackageName() const { return m_strMapPackageName; }
    const QString &chartTitle() const { return m_strChartTitle; }
    const std::shared_ptr<CObArray> &chartItems() const { return m_oaChartItems; }
    const EBookCourseStudyInfo &courseStudyInfo() const { return m_courseStudyInfo; }
    const URLLinkInfo &urlLinkInfo() const { return m_urlLinkInfo; }
    const ShareButtonInfo &shareButtonInfo() const { return m_shareButtonInfo; }
    const PostalButtonInfo &postalCodeButtonInfo() const { return m_postalCodeButtonInfo; }
    const ContactButtonInfo &contactButtonInfo() const { return m_contactButtonInfo; }
    const ReportButtonInfo &reportButtonInfo() const { return m_reportButtonInfo; }

private:
    void serializeDetails(CArchiveX &archive, int type);

    int m_nActionTypeValue = 0;
    int m_nJobLevel = 0;
    int m_nDocLevel = 0;
    QString m_strGroupLevel = "";
    QString m_strJobContent = "";
    QString m_strMessage = "";
    QString m_strFlagSet = "";
    QString m_strProgramExe = "";
    bool m_bFormInput = false;
    bool m_bFormSearch = false;
    bool m_bFormPopup = false;
    bool m_bDataReUpdate = false;
    bool m_bSearch = false;
    bool m_bPrint = false;
    bool m_bAfterDelete = false;
    bool m_bAfterSave = false;
    bool m_bSendToParent = false;
    bool m_bButtonBorder = false;
    bool m_bPrintSelectLine = false;
    bool m_bCheckForeignKey = false;
    bool m_bUseMenu = false;
    bool m_bExcuteInit = false;
    bool m_bAfterSaveIncrease = false;
    bool m_bExcelUTF8 = false;
    bool m_bIconButton = false;
    QString m_strMessageUrl = "";
    QString m_strImageUrl = "";
    QString m_strBookPageNumber = "";
    QString m_strMapPackageName = "";
    QString m_strUserPwd = "";
    QString m_strUserDep = "";
    QString m_strLoginSuccess = "";
    QString m_strLoginFail = ""; // in no file
    int m_nRolloverKey = -1;
    QString m_strChartTitle = "";
    std::shared_ptr<CObArray> m_oaChartItems = std::make_shared<CObArray>(); // copies share it
    bool m_bAlignment = false;
    QString m_strAlignmentName = "";
    int m_nAlignmentMethod = 0;
    EBookCourseStudyInfo m_courseStudyInfo;
    URLLinkInfo m_urlLinkInfo;
    ShareButtonInfo m_shareButtonInfo;
    PostalButtonInfo m_postalCodeButtonInfo;
    ContactButtonInfo m_contactButtonInfo;
    ReportButtonInfo m_reportButtonInfo;
    int m_nIconImageKey = 0;
    int m_nIconImageAlign = 0;
    int m_nIconImageMargin = 0;
};
