#pragma once

#include <QHash>
#include <QList>
#include <QPair>
#include <QString>

class XmlNode;

// How an outside service is called. A service that nobody described has the values that stand here.
struct ExtFuncEnvInfo
{
    enum Protocol { Http = 0, Https = 1, WholeAddress = 2 };
    enum ServiceType { Sap = 2, TransactionSocket = 10, RealStock = 11 }; // every other number: a web service
    enum RequestType { Post = 0, Get = 1 };

    QString getServiceUrl() const; // "": none

    QString address;
    int protocol = Http;
    int serviceType = 0;
    int sendStructType = 0; // an IStructDataNode::StructType, like the next one
    int receiveStructType = 0;
    QString contentType = "";
    int requestType = Get;
    bool openAPI = false;        // called without the app server in between
    bool encodingHTML = false;   // XML replies come with HTML entities in place of their markup
    QString encodingString = ""; // of a request that travels as a parameter
    QList<QPair<QString, QString>> headerItems;
    QString authorization = "";
};

// The outside services of one app, as its package describes them, by registration number.
class ExternalFunctionEnvironment
{
public:
    explicit ExternalFunctionEnvironment(const QString &appId);

    ExtFuncEnvInfo getInfo(const QString &regNumber) const { return m_extFuncEnvDic.value(regNumber); }

private:
    static ExtFuncEnvInfo readInfo(const XmlNode &entry);

    QHash<QString, ExtFuncEnvInfo> m_extFuncEnvDic;
};
