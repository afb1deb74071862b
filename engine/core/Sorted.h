#pragma once

namespace engine {

// Puts an element behind those whose key is no higher than its own, in a list that is filled only so. For
// short lists, where it costs far less code than sorting.
template <class Element, class Key>
void InsertSorted(std::vector<Element>& list, std::type_identity_t<Element> element, Key key) {
    auto place = list.end();
    while (place != list.begin() && std::invoke(key, place[-1]) > std::invoke(key, element))
        --place;
    list.insert(place, std::move(element));
}

}
