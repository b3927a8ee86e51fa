#include "appearanceflags.h"

#include "velmoprotobuf/appearances.pb.h"

#include <QStringList>
#include <stdexcept>

namespace localworld {

using google::protobuf::EnumValueDescriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

namespace {

const EnumValueDescriptor& enumValue(const FieldDescriptor& field, const QString& name)
{
    const QString ending = '_' + name.toUpper();
    const auto& type = *field.enum_type();
    for (int i = 0; i < type.value_count(); ++i) {
        if (QString::fromStdString(type.value(i)->name()).endsWith(ending))
            return *type.value(i);
    }
    throw std::runtime_error("No such " + field.name() + ": " + name.toStdString());
}

void setNumber(Message& message, const FieldDescriptor& field, const QString& text)
{
    bool isNumber = false;
    const uint number = text.toUInt(&isNumber);
    if (!isNumber)
        throw std::runtime_error("No number for " + field.name() + ": " + text.toStdString());
    message.GetReflection()->SetUInt32(&message, &field, number);
}

void setField(Message& message, const FieldDescriptor& field, const QString& value);

/// The first value goes into the record's first field, and so on.
void setFields(Message& message, const QString& values)
{
    const QStringList parts = values.split(',', Qt::SkipEmptyParts);
    for (int i = 0; i < parts.size(); ++i) {
        if (i >= message.GetDescriptor()->field_count())
            throw std::runtime_error("Too many values: " + values.toStdString());
        setField(message, *message.GetDescriptor()->field(i), parts[i]);
    }
}

void setField(Message& message, const FieldDescriptor& field, const QString& value)
{
    const auto& reflection = *message.GetReflection();
    switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_BOOL:
        return reflection.SetBool(&message, &field, true);
    case FieldDescriptor::CPPTYPE_STRING:
        return reflection.SetString(&message, &field, value.toStdString());
    case FieldDescriptor::CPPTYPE_ENUM:
        return field.is_repeated() ? reflection.AddEnum(&message, &field, &enumValue(field, value))
                                   : reflection.SetEnum(&message, &field, &enumValue(field, value));
    case FieldDescriptor::CPPTYPE_MESSAGE:
        return setFields(field.is_repeated() ? *reflection.AddMessage(&message, &field)
                                             : *reflection.MutableMessage(&message, &field),
                         value);
    default:
        return setNumber(message, field, value);
    }
}

}

void setAppearanceFlag(velmo::protobuf::appearances::AppearanceFlags& flags, const QString& property)
{
    QStringList path = property.section('=', 0, 0).split('.');
    const QString last = path.takeLast();
    const auto fieldOf = [&](const Message& message, const QString& name) {
        const auto* const field = message.GetDescriptor()->FindFieldByName(name.toStdString());
        if (!field)
            throw std::runtime_error("No such property: " + property.toStdString());
        return field;
    };

    Message* record = &flags;
    for (const QString& name : path)
        record = record->GetReflection()->MutableMessage(record, fieldOf(*record, name));
    setField(*record, *fieldOf(*record, last), property.section('=', 1));
}

}
