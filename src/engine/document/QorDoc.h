#pragma once

#include "engine/app/AppSetting.h"
#include "foundation/archive/ISerializeX.h"

#include <QString>
#include <QStringList>

#include <memory>

// The root of all documents: the app's settings, the header of the file, and the module keys of the data sources.
class QorDoc : public ISerializeX
{
    STORED_CLASS(QorDoc, ISerializeX)
public:
    QorDoc() = default;
    Q_DISABLE_COPY(QorDoc)

    void serialize(CArchiveX &archive) override; // the header alone
    virtual void onNewDocument();

    AppSetting *appSetting() const { return m_appSetting.get(); }
    std::shared_ptr<AppSetting> sharedAppSetting() const; // for whoever may outlive the document
    void setAppSetting(std::shared_ptr<AppSetting> appSetting) { m_appSetting = std::move(appSetting); }

    void setDwVersion(int version) { m_dwVersion = version; }

    // Data sources: the module key of each, by its index in the app.
    void initDbIndexToKeyArray();
    const QStringList &getDbIndexToKeyArray() const { return m_saDBIndexToKey; }
    void setDbIndexToKeyArray(const QStringList &keys) { m_saDBIndexToKey = keys; }
    QString getDbOwner(int dbIndex) const; // what stands in front of its table names
    virtual QStringList getDocLinkedItems() const { return {}; }

private:
    std::shared_ptr<AppSetting> m_appSetting;
    int m_dwVersion = 0;
    int m_nDocumentMode = 0;
    QString m_strOriginalDocumentSerialNumber = "";
    QStringList m_saDBIndexToKey;
};
