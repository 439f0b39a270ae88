#pragma once

#include "engine/data/structured/StructDataValues.h"
#include "foundation/io/HttpLib.h"
#include "foundation/values/VariantX.h"

class StructDataFile;
class StructDataManager;
class StructDataObject;

// Calls an outside service for a form and hands the reply to the form's variables. The subclasses know the formats of
// requests and replies, or speak to services that are no web servers.
class StructDataService : public StructDataValues
{
public:
    using StructDataValues::StructDataValues;

    // One of the form's calls, by name. It answers what the form's script gets: a JSON or picture object, a text or a
    // parsed document. An empty value: there is no such call, or it failed.
    VariantX execute(const StructDataManager *manager, const QString &structDataName);
    // A service that goes on receiving. Whoever called execute() keeps it until the form closes; nullptr: none.
    const std::shared_ptr<StructDataService> &getRetainedService() const { return m_retainedService; }

protected:
    using Entries = IStructDataNode::Entries;

    virtual QString makeString(const StructDataObject &object); // the body of a request
    // Takes a reply, a text or the bytes of a file, and answers like execute().
    virtual VariantX executeService(const StructDataObject &object, const QVariant &reply);

    // The parameters as they stand in an address; null when they cannot be written.
    QString makeRequestParameters(const StructDataObject &object) const;
    QString getServiceFunction(const StructDataObject &object) const;
    QString getRequestURL(const StructDataObject &object) const; // of a direct call, without parameters
    bool isCalledDirectly(const StructDataObject &object) const; // not through the app server
    QString getProxyAddress(const StructDataObject &object, const QString &parameters,
                            const QString &contentType) const;
    StructDataFile *findFile(const IStructDataNode &node) const; // the widget that takes a reply's file; nullptr: none
    static QString urlEncoded(const QString &text);

private:
    struct WebRequest
    {
        QString method = "GET";
        QString address;
        QString body = "";
        HttpOptions options = {};
    };

    std::unique_ptr<StructDataService> makeService(int structType) const; // nullptr: no texts have that format
    QVariant executeStructDataQuery(const StructDataObject &object);
    QVariant executeWebService(const StructDataObject &object);
    WebRequest makeDirectRequest(const StructDataObject &object, const QString &parameters) const;
    WebRequest makeSoapRequest(const StructDataObject &object) const;
    QVariant executeSapService(const StructDataObject &object);
    VariantX handleResult(const QVariant &reply, const StructDataObject &object);

    QString getServerUri() const;
    QString getRequestParameterObject(const StructDataObject &object) const; // the body of the request
    QString parameterValue(const StructDataObject &object, const QString &value) const;
    Entries makeHeaderItems(const StructDataObject &object) const;
    QString getCookie(const StructDataObject &object) const;
    void handleCookieResult(const QString &cookies, const StructDataObject &object);
    static QString parseFileName(const QString &contentDisposition); // null: it names none
    void bindingFileName(const StructDataObject &object, const QString &fileName) const;

    std::shared_ptr<StructDataService> m_retainedService;
};
