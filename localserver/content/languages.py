"""The languages in which texts are written, in the order in which they stand beside each other.

A new one begins with its code here. English stands wherever it has no text yet."""
LANGUAGES = ["EN", "DE"]


def spread(texts):
    """By language, what stands in that order: ["Bell", "Glocke"]."""
    return {language: texts[place] if place < len(texts) and texts[place] else texts[0] for place, language in enumerate(LANGUAGES)}
